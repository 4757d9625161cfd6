#pragma once

/// From now on the posts of this process carry this device's signature; see RequestSignature.
void signRequests();
