-- The first script of a session. What it defines here, the game asks for by name.

local windows = {}      -- the asset paths of scripted windows, by the window's name

function getLuaWndPrefabPath(name)
    return windows[name]
end

-- Makes battle effects whose type the game does not know.
function createEffect(id, kind, args, caster, target, carrier)
    return nil
end
