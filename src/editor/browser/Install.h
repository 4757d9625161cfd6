/*
 * Declares the call that connects the stage browser to its hooks.
 */
#pragma once

void installStageBrowser();
