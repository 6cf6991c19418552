-- The first script of a session. The game calls its global functions by name.

-- The assets of windows that are missing from the game's own table, by window name.
local windows = {
    TranslateTip = { "Prefabs/UI/Chat/TranslateTip.prefab" },
    MultiUseWnd = { "Prefabs/UI/MessageBox/MultiUseWnd.prefab" },
    FirstScenarioWnd = { "Prefabs/UI/StartManhua/FirstScenarioWnd.prefab" },
    ScenarioBossWnd = { "Prefabs/UI/StartManhua/ScenarioBossWnd.prefab" },
}

function getLuaWndPrefabPath(name)
    return windows[name]
end

-- Creates battle effects of types that the game does not know.
function createEffect(id, kind, args, caster, target, carrier)
    return nil
end
