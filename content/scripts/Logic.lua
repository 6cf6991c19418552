-- The first script of a session. What it defines here, the game asks for by name.

-- The assets of windows that the game's own table lacks, by the window's name.
local windows = {
    TranslateTip = { "Prefabs/UI/Chat/TranslateTip.prefab" },
    MultiUseWnd = { "Prefabs/UI/MessageBox/MultiUseWnd.prefab" },
    FirstScenarioWnd = { "Prefabs/UI/StartManhua/FirstScenarioWnd.prefab" },
    ScenarioBossWnd = { "Prefabs/UI/StartManhua/ScenarioBossWnd.prefab" },
}

function getLuaWndPrefabPath(name)
    return windows[name]
end

-- Makes battle effects whose type the game does not know.
function createEffect(id, kind, args, caster, target, carrier)
    return nil
end
