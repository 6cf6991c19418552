-- Runs first in every script state: closes what scripts of a server must not have, and gives game objects their looks.
-- The host's functions never raise errors. They answer false and a message, which becomes an error here.
local host = ...
local error, pcall, rawget, select, tostring, type = error, pcall, rawget, select, tostring, type
local load, setmetatable, join = load, setmetatable, debug.upvaluejoin

local function check(ok, ...)
  if ok then return ... end
  error((...), 3)
end

-- Game objects -------------------------------------------------------------------------------------------------------

local calls = setmetatable({}, { __index = function(known, id)
  local call = function(...) return check(host.invoke(id, ...)) end
  known[id] = call
  return call
end })

local object = host.object
object.__metatable = false
object.__gc = host.release
object.__index = function(self, key)
  local kind, value = host.index(self, key)
  if kind == 1 then return value end
  if kind == 2 then return calls[value] end
  error(value, 2)
end
object.__newindex = function(self, key, value) check(host.newindex(self, key, value)) end
object.__call = function(self, ...) return check(host.call(self, ...)) end
object.__len = function(self) return check(host.length(self)) end
object.__eq = function(a, b) return check(host.equals(a, b)) end
object.__tostring = function(self) return check(host.text(self)) end
object.__pairs = function(self) return next, check(host.items(self)), nil end

-- What a name means that no script has defined: a type of the game.
setmetatable(_G, { __index = function(_, name) return host.type(name) end, __metatable = false })

-- Replaces a method of the game by a function; without one, gives the method back.
function patch(class, method, body) check(host.patch(class, method, body)) end
function unpatch_all() host.unpatch_all() end

-- Modules ------------------------------------------------------------------------------------------------------------

local modules = {}
function require(name)
  local found = modules[name]
  if found ~= nil then return found end
  local text = check(host.module(name))
  local run, message = load(text, name, "t")
  if not run then error(message, 2) end
  modules[name] = true
  local result = run(name)
  if result ~= nil then modules[name] = result end
  return modules[name]
end

-- The standard library without files, processes, native code and ways around the watch ---------------------------------

local traceback = debug.traceback
debug = { traceback = traceback }
os = { time = os.time, clock = os.clock, date = os.date, difftime = os.difftime }
io, package, dofile, loadfile, string.dump = nil, nil, nil, nil, nil

-- Searches run in one piece, where the watch cannot end them. What could take long is tried out beforehand.
local count = string.gsub
for name, is_once in pairs({ find = true, match = true, gmatch = false, gsub = false }) do
  local search = string[name]
  string[name] = function(text, pattern, ...)
    if type(text) == "string" and type(pattern) == "string" and #text > 50
      and (#text > 10000 or select(2, count(pattern, "[*+-]", "")) > 1) then
      check(host.try_pattern(text, pattern, is_once))
    end
    return search(text, pattern, ...)
  end
end

-- Compiled code could corrupt the process, so only text loads.
function _G.load(chunk, name, _, ...) return load(chunk, name, "t", ...) end

-- Finalizers and the handlers of xpcall would run where nothing could end them.
function _G.setmetatable(value, meta)
  if type(meta) == "table" and rawget(meta, "__gc") ~= nil then error("__gc is not available", 2) end
  return setmetatable(value, meta)
end

local function handled(handler, ok, ...)
  if ok then return true, ... end
  return false, handler(...)
end
function xpcall(run, handler, ...) return handled(handler, pcall(run, ...)) end

-- Gives a compiled chunk an environment of its own; functions that earlier runs made keep theirs.
function host.bind(chunk, environment)
  join(chunk, 1, function() return environment end, 1)
  return chunk
end
