/*
 * Registers the test room's tile behaviours by type, through one static object for each class.
 */
#include "testroom/TileScripts.h"

static const Register<IceTileScript> registeredIce;
static const Register<CharaMoveTileScript> registeredMove;
static const Register<CharaJumpMoveTileScript> registeredJump;
static const Register<StatusTileScript> registeredStatus;
static const Register<BreakableTileScript> registeredBreakable;
