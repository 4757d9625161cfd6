#pragma once

class FieldObjStatusScript;

namespace pickups {

/// Sets `EnterAct` and `EnemyEnterAct` for the component's pickup kind.
void bind(FieldObjStatusScript& status);

}  // namespace pickups
