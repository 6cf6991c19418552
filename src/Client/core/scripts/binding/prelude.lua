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

local traceback, debug_getmetatable = debug.traceback, debug.getmetatable
debug = { traceback = traceback }
local date = os.date
os = { time = os.time, clock = os.clock, difftime = os.difftime }
function os.date(format, ...)
  if type(format) == "string" and #format > 1000 then error("the format is too long", 2) end
  return date(format, ...)
end
io, package, dofile, loadfile, string.dump = nil, nil, nil, nil, nil

-- What the library calls again and again goes through a function of this file, where the watch gets its turn.
local function watched(work, ...)
  if type(work) == "function" then return function(...) return work(...) end, ... end
  if type(work) == "table" then return function(key) return work[key] end, ... end
  return work, ...
end

-- Searches run in one piece, where the watch cannot end them. What could take long is tried out beforehand.
local count = string.gsub
for name, is_once in pairs({ find = true, match = true, gmatch = false, gsub = false }) do
  local search = string[name]
  string[name] = function(text, pattern, ...)
    if type(text) == "number" then text = tostring(text) end
    if type(text) == "string" and type(pattern) == "string" then
      if name == "find" and select(2, ...) then
        if #text * #pattern > 1000000000 then error("the search for this text takes too long", 2) end
      elseif #text > 10000 or select(2, count(pattern, "[*+?-]", "")) > 1 then
        check(host.try_pattern(text, pattern, is_once))
      end
    end
    if name == "gsub" then return search(text, pattern, watched(...)) end
    return search(text, pattern, ...)
  end
end

-- The same holds for whatever goes on as often as a number says: what moves items one by one does it here.
local rep = string.rep
function string.rep(text, times, between)
  if text == "" and (between or "") == "" then return "" end
  return rep(text, times, between)
end

function table.move(from, first, last, place, into)
  into = into or from
  if place > last or place <= first or into ~= from then
    for i = 0, last - first do into[place + i] = from[first + i] end
  else
    for i = last - first, 0, -1 do into[place + i] = from[first + i] end
  end
  return into
end

local insert, remove = table.insert, table.remove
function table.insert(list, ...)
  if select("#", ...) ~= 2 then return insert(list, ...) end
  local place, value = ...
  local last = #list + 1
  if place < 1 or place > last then error("bad argument #2 to 'insert' (position out of bounds)", 2) end
  for i = last, place + 1, -1 do list[i] = list[i - 1] end
  list[place] = value
end

function table.remove(list, place)
  if place == nil then return remove(list) end
  local size = #list
  if place ~= size and (place < 1 or place > size + 1) then error("bad argument #2 to 'remove' (position out of bounds)", 2) end
  local removed = list[place]
  for i = place, size - 1 do list[i] = list[i + 1] end
  list[place > size and place or size] = nil
  return removed
end

local most = 1000000
local concat, sort, look = table.concat, table.sort, debug_getmetatable
function table.concat(list, between, first, last)
  first, last = first or 1, last or #list
  if last > first and (last - first < 0 or last - first >= most) then error("too many items", 2) end
  return concat(list, between, first, last)
end

function table.sort(list, before)
  local meta = type(list) == "table" and look(list)
  if #list >= most or meta and rawget(meta, "__len") then error("too many items", 2) end
  before = before or function(a, b) return a < b end
  return sort(list, (watched(before)))
end

-- Compiled code could corrupt the process, so only text loads.
function _G.load(chunk, name, _, ...) return load((watched(chunk)), name, "t", ...) end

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
