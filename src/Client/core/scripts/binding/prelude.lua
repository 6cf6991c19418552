-- Runs first in every script state: removes functions that scripts from a server must not use, and adds access to game objects.
-- The host's functions never raise errors. They return false and a message, which becomes an error here.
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

-- Resolves undefined global names as types of the game.
setmetatable(_G, { __index = function(_, name) return host.type(name) end, __metatable = false })

-- Replaces a method of the game with a function, or restores the method if there is no function.
function patch(class, method, body) check(host.patch(class, method, body)) end
function unpatch_all() host.unpatch_all() end

-- Calls the version of a method that the class inherits and overrides, for patches of the override.
function call_base(class, method, ...) return check(host.call_base(class, method, ...)) end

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

-- The standard library without files, processes, native code and ways to escape the watchdog ---------------------------------

local traceback, debug_getmetatable = debug.traceback, debug.getmetatable
debug = { traceback = traceback }
local date = os.date
os = { time = os.time, clock = os.clock, difftime = os.difftime }
function os.date(format, ...)
  if type(format) == "string" and #format > 1000 then error("the format is too long", 2) end
  return date(format, ...)
end
io, package, dofile, loadfile, string.dump = nil, nil, nil, nil, nil

-- Wraps callbacks that the library calls repeatedly, because the watchdog can only interrupt Lua functions.
local function watched(work)
  if type(work) ~= "function" then return work end
  return function(...) return work(...) end
end

-- The game has its own pattern search, because the watchdog cannot interrupt that of the library.
local find, sub, concat, none = string.find, string.sub, table.concat, -1

local function is_text(value) return type(value) == "string" or type(value) == "number" end

-- Returns the texts of the captures from their positions.
local function captured(text, first, last, ...)
  if first == nil then return end
  return last and sub(text, first, last) or first, captured(text, ...)
end

local function captured_or_all(text, first, last, ...)
  if first == nil then return nil end
  if select("#", ...) == 0 then return sub(text, first, last) end
  return captured(text, ...)
end

local function found(text, first, last, ...)
  if first == nil then return nil end
  return first, last, captured(text, ...)
end

local function place(text, first)
  first = first or 1
  if first == 0 or first < -#text then return 1 end
  return first < 0 and #text + first + 1 or first
end

function string.find(text, pattern, first, plain)
  -- The library raises the usual error.
  if not is_text(text) or not is_text(pattern) then return find(text, pattern) end
  text, pattern = tostring(text), tostring(pattern)
  if plain or not find(pattern, "[%^%$%*%+%?%.%(%[%%%-]") then
    if #text * #pattern > 1000000000 then error("the search for this text takes too long", 2) end
    return find(text, pattern, first, true)
  end
  return found(text, check(host.search(text, pattern, place(text, first), none, true)))
end

function string.match(text, pattern, first)
  if not is_text(text) or not is_text(pattern) then return find(text, pattern) end
  text, pattern = tostring(text), tostring(pattern)
  return captured_or_all(text, check(host.search(text, pattern, place(text, first), none, true)))
end

function string.gmatch(text, pattern, first)
  if not is_text(text) or not is_text(pattern) then return find(text, pattern) end
  text, pattern = tostring(text), tostring(pattern)
  local next_place, taken = place(text, first), none
  local function go_on(first, last, ...)
    next_place = first and last + 1 or #text + 2
    taken = last
    return captured_or_all(text, first, last, ...)
  end
  return function() return go_on(check(host.search(text, pattern, next_place, taken or none, false))) end
end

-- Fills a replacement text, in which "%1" is a capture.
local replace = string.gsub
local function fill(form, all, ...)
  local captures = { ... }
  return (replace(form, "%%(.?)", function(sign)
    if sign == "%" then return sign end
    if sign == "0" or sign == "1" and #captures == 0 then return all end
    if not find(sign, "%d") then error("invalid use of '%' in replacement string", 6) end
    return captures[sign + 0] or error("invalid capture index %" .. sign .. " in replacement string", 6)
  end))
end

function string.gsub(text, pattern, by, most)
  local kind = type(by)
  if not is_text(text) or not is_text(pattern) or not is_text(by) and kind ~= "function" and kind ~= "table" then return replace(text, pattern, by) end
  text, pattern = tostring(text), tostring(pattern)
  local form = is_text(by) and tostring(by)
  local is_plain = form and not find(form, "%", 1, true)

  local function new(all, ...)
    if is_plain then return form end
    if form then return fill(form, all, ...) end
    local value
    if kind == "function" then value = by(...) else value = by[(...)] end
    if not value then return all end
    return is_text(value) and value or error("invalid replacement value (a " .. type(value) .. ")", 4)
  end

  local parts, size, done, times, taken = {}, 0, 1, 0, none
  local is_fixed = sub(pattern, 1, 1) == "^"
  local function go_on(first, last, ...)
    if first == nil then return false end
    local all = sub(text, first, last)
    parts[size + 1] = sub(text, done, first - 1)
    if select("#", ...) == 0 then parts[size + 2] = new(all, all) else parts[size + 2] = new(all, captured(text, ...)) end
    size, done, times, taken = size + 2, last + 1, times + 1, last
    return not is_fixed
  end
  while times < (most or #text + 1) and go_on(check(host.search(text, pattern, done, taken, true))) do end
  if times == 0 then return text, 0 end
  parts[size + 1] = sub(text, done)
  return concat(parts), times
end

-- Functions that repeat or move items a given number of times are replaced for the same reason.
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
local sort, look = table.sort, debug_getmetatable
function table.concat(list, between, first, last)
  first, last = first or 1, last or #list
  if last > first and (last - first < 0 or last - first >= most) then error("too many items", 2) end
  return concat(list, between, first, last)
end

function table.sort(list, before)
  local meta = type(list) == "table" and look(list)
  if #list >= most or meta and rawget(meta, "__len") then error("too many items", 2) end
  before = before or function(a, b) return a < b end
  return sort(list, watched(before))
end

-- Compiled code could corrupt the process, so only text loads.
function _G.load(chunk, name, _, ...) return load(watched(chunk), name, "t", ...) end

-- The watchdog could not interrupt finalizers and the handlers of xpcall.
function _G.setmetatable(value, meta)
  if type(meta) == "table" and rawget(meta, "__gc") ~= nil then error("__gc is not available", 2) end
  return setmetatable(value, meta)
end

local function handled(handler, ok, ...)
  if ok then return true, ... end
  return false, handler(...)
end
function xpcall(run, handler, ...) return handled(handler, pcall(run, ...)) end

-- What the watch ends fails within its hook, and a coroutine that has failed there closes its variables without any. One
-- that fails within pcall closes them before, under the watch.
local create, wrap = coroutine.create, coroutine.wrap
local function ended(ok, ...)
  if ok then return ... end
  error((...), 0)
end
local function guarded(work)
  if type(work) ~= "function" then return work end
  return function(...) return ended(pcall(work, ...)) end
end
function coroutine.create(work) return create(guarded(work)) end
function coroutine.wrap(work) return wrap(guarded(work)) end

-- Gives a compiled chunk a new environment. Functions from earlier runs keep theirs.
function host.bind(chunk, environment)
  join(chunk, 1, function() return environment end, 1)
  return chunk
end
