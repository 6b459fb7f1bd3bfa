-- Prepares a new script state: errors with tracebacks, scripts by name, and the core's classes as globals.
local ffi, jit_opt, jit_util = require 'ffi', require 'jit.opt', require 'jit.util'
local host, wraps, scratch, status = ...

-- Flushing would free the compiler's memory, which it may not get again, so the limits are high and flushing does nothing.
jit_opt.start('sizemcode=32768', 'maxmcode=32768', 'maxtrace=60000')
function jit.flush() end
for _ = 1, 3 do loadstring 'local s = 0 for i = 1, 200 do s = s + i end' () end
-- Without memory, the compiler would keep trying, so switch it off. Its events can't be used to detect this: a listener damages
-- the stack of functions that the core calls and that end in a call of a built-in function.
if not jit_util.traceinfo(1) then jit.off() end

-- Local copies, since scripts may replace the globals.
local tostring, type, pcall, find, gsub, trace = tostring, type, pcall, string.find, string.gsub, debug.traceback
local function explained(problem)
  return type(problem) == 'string' and gsub(problem, 'attempt to write to constant location',
    'the core gave a copy of this value; set the whole one, as in object.LocalPosition = Vector3(1, 2, 3)') or problem
end
function debug.traceback(problem, ...) return trace(explained(problem), ...) end

local function traceback(problem)
  local fine, message = pcall(tostring, problem)
  if not fine or type(message) ~= 'string' then message = 'an error that is a ' .. type(problem) end
  -- An error that has passed through the core already has a traceback.
  if find(message, '\nstack traceback:', 1, true) then return message end
  -- Parentheses prevent a tail call, which would remove this function from the stack, so that the failed one would be skipped.
  return (trace(explained(message), 2))
end

-- Without machine code for raising errors, core functions return a success flag first, and errors are raised here.
local function check(ok, ...)
  if ok then return ... end
  error((...), 2)
end
local function raising(f)
  if not wraps then return f end
  return function(...) return check(f(...)) end
end
for name, f in pairs(host) do host[name] = raising(f) end

-- Finalizers can run while the core uses the stack, where an error would end the process.
local function harmless(finalizer)
  return finalizer and function(object)
    local fine, problem = xpcall(finalizer, traceback, object)
    if not fine then pcall(host.report, problem) end
  end
end
local collected, metatype, new_proxy = ffi.gc, ffi.metatype, newproxy
function ffi.gc(data, finalizer) return collected(data, harmless(finalizer)) end
function ffi.metatype(kind, meta)
  meta.__gc = harmless(meta.__gc)
  return metatype(kind, meta)
end
function newproxy(from)
  local proxy = new_proxy(from)
  if from == true then
    setmetatable(getmetatable(proxy), { __newindex = function(meta, key, value)
      rawset(meta, key, key == '__gc' and harmless(value) or value)
    end })
  end
  return proxy
end

-- Built-in functions that call scripts use the native stack, whose overflow would end the process.
local create, resume, running = coroutine.create, coroutine.resume, coroutine.running
function string.gsub(text, pattern, by, most)
  if type(by) ~= 'string' then host.need_room() end
  return gsub(text, pattern, by, most)
end
local levels = setmetatable({}, { __mode = 'k' })
local function enter(routine, ...)
  local level = (levels[running() or 0] or 0) + 1
  if level > 200 then return false, 'stack overflow: coroutines start each other without end' end
  if type(routine) == 'thread' then levels[routine] = level end
  return resume(routine, ...)
end
coroutine.resume = enter
function coroutine.wrap(f)
  local routine = create(f)
  return function(...) return check(enter(routine, ...)) end
end

-- Lists and maps of core objects can be read like tables. A loop reads a copy, so that it may change the original.
for _, place in ipairs { { _G, 'ipairs' }, { _G, 'pairs' }, { _G, 'unpack' }, { table, 'concat' } } do
  local holder, name = unpack(place)
  local read = holder[name]
  holder[name] = function(list, ...)
    if type(list) == 'userdata' then list = host.items(list) end
    return read(list, ...)
  end
end

function print(...)
  local texts = {}
  for i = 1, select('#', ...) do texts[i] = tostring((select(i, ...))) end
  host.log(table.concat(texts, '\t'))
end

-- Scripts are only loaded through the host.
local function load_script(name)
  local code = host.read(name)
  if not code then return nil, "no script '" .. name .. "'" end
  return loadstring(code, '@' .. name:gsub('%.lua$', '') .. '.lua')
end
local native_modules = package.loaders[3]
package.loaders = { package.loaders[1], function(name)
  local script, problem = load_script((name:gsub('%.', '/')))
  if script then return script end
  if problem:find('^no script') then return '\n\t' .. problem end
  error(problem, 0)
end }
loadfile = load_script
function dofile(name) return assert(load_script(name))() end

local function open_module(name, code)
  local open = code and assert(loadstring(code, '=' .. name)) or native_modules(name)
  if type(open) ~= 'function' then error('The module "' .. name .. '" is missing:' .. tostring(open), 0) end
  local module = open(name) or package.loaded[name]
  if name == 'lpeg' then
    -- A grammar may call scripts, too.
    local match = module.match
    function module.match(...)
      host.need_room()
      return match(...)
    end
  end
  package.loaded[name], _G[name] = module, module
end

-- Vectors and colours are plain memory, which the compiler can keep in registers.
ffi.cdef [[
  typedef struct { float x, y; } Vector2;
  typedef struct { float x, y, z; } Vector3;
  typedef struct { float x, y, z, w; } Vector4;
  typedef struct { float x, y, z, w; } Quaternion;
  typedef struct { float r, g, b, a; } Color;
]]
local function record(name, fields, product)
  local function each(pattern, separator)
    return (fields:gsub('%a', function(f) return (pattern:gsub('F', f)) .. separator end):gsub('..$', ''))
  end
  local source = ([[
    local istype, kind = ...
    return {
      __add = function(a, b) return kind(ADD) end,
      __sub = function(a, b) return kind(SUB) end,
      __unm = function(a) return kind(NEG) end,
      __mul = function(a, b)
        if type(a) == 'number' then a, b = b, a end
        if type(b) == 'number' then return kind(SCALE) end
        return kind(MUL)
      end,
      __div = function(a, b) return a * (1 / b) end,
      __eq = function(a, b)
        if not (istype(kind, a) and istype(kind, b)) then return false end
        local d = a - b
        return DOT < 1e-10
      end,
      __tostring = function(a) return '(' .. TEXT .. ')' end,
      __index = { Length = function(d) return math.sqrt(DOT) end },
    }]]):gsub('%u%u%u+', {
      ADD = each('a.F + b.F', ', '), SUB = each('a.F - b.F', ', '), NEG = each('-a.F', ', '),
      SCALE = each('a.F * b', ', '), MUL = product or each('a.F * b.F', ', '), DOT = each('d.F * d.F', ' +'),
      TEXT = fields:gsub('%a', 'a.%0, '):gsub(', $', ''):gsub(', ', " .. ', ' .. "),
    })
  local kind = ffi.typeof(name)
  ffi.metatype(kind, assert(loadstring(source, '=' .. name))(ffi.istype, kind))
  _G[name] = kind
  -- Values from the core are copies. Writing to a part of one would have no effect, so it raises an error.
  local content, given = ffi.cast(name .. ' *', scratch), ffi.typeof('const ' .. name)
  return function(is_own) return (is_own and kind or given)(content[0]) end
end

-- The product of two rotations: b is applied first, then a.
local turns = [[
  a.w * b.x + a.x * b.w + a.y * b.z - a.z * b.y, a.w * b.y - a.x * b.z + a.y * b.w + a.z * b.x,
  a.w * b.z + a.x * b.y - a.y * b.x + a.z * b.w, a.w * b.w - a.x * b.x - a.y * b.y - a.z * b.z]]

local function number_record(name)
  local content = ffi.cast(name .. ' *', scratch)
  return function() return content[0] end
end
local records = {
  number_record 'int64_t', number_record 'uint64_t',
  record('Vector2', 'xy'), record('Vector3', 'xyz'), record('Vector4', 'xyzw'), record('Quaternion', 'xyzw', turns),
  record('Color', 'rgba'),
}

-- Fast members are called with plain values by compiled code. The core must not call back during such a call.
local problem = ffi.cast('int *', status)
local function convert(...)
  local value, wrong = host.convert(...)
  if wrong then error(wrong, 3) end
  return value
end
local function fast(code, signature, name, is_value)
  local call = ffi.cast(signature, code)
  local names, values, checks, count = {}, {}, {}, 0
  -- The compiler knows the types, so only arguments of another type cost time.
  local function check(argument, kind, other)
    checks[#checks + 1] = ("if type(%s) ~= '%s' then %s = %s end"):format(argument, kind, argument, other)
  end
  for kind in signature:match '%(%*%)%((.*)%)':gmatch '[^,]+' do
    local argument = 'a' .. count
    if kind == 'void*' then
      -- Any other pointer would be read as an object.
      names[1], values[1] = 'object', 'object'
      check('object', 'userdata', 'nil')
    elseif kind == 'size_t' then
      check(argument, 'string', ("convert(%s, 'text', name, %d)"):format(argument, is_value and 0 or count))
      values[#values + 1] = argument .. ' and #' .. argument .. ' or 0'
    else
      count = count + 1
      argument = 'a' .. count
      names[#names + 1], values[#values + 1] = argument, argument
      if kind == 'bool' then check(argument, 'boolean', argument .. ' and true or false')
      elseif kind ~= 'const char*' then
        check(argument, 'number', ("convert(%s, 'number', name, %d)"):format(argument, is_value and 0 or count))
      end
    end
  end
  local result = signature:find '^const char' and 'r ~= nil and text(r, problem[1]) or nil' or 'r'
  return loadstring(([[
    local call, problem, fail, text, convert, type, name = ...
    return function(%s)
      %s
      local r = call(%s)
      if problem[0] ~= 0 then return fail(name) end
      return %s
    end]]):format(table.concat(names, ', '), table.concat(checks, ' '), table.concat(values, ', '), result), '=' .. name)(
    call, problem, host.fail, ffi.string, convert, type, name)
end

local classes = {}

-- Tells a script that errs in a name's capitals the right ones, or that the class was asked for what its objects have.
local function spelled(key, ...)
  for _, names in ipairs { ... } do
    if names[key] then return '; its objects have it' end
    for name in pairs(names) do
      if name:lower() == tostring(key):lower() then return '; it is written ' .. name end
    end
  end
  return ''
end

local function copied(from)
  local to = {}
  for k, v in pairs(from or {}) do to[k] = v end
  return to
end

-- Returns the metatable of the class's objects and a function that adds members. Members of the base class are included,
-- and values of the class can also be used through its objects.
local function define(name, base)
  local parent = classes[base] or {}
  local members, getters, setters = copied(parent.members), copied(parent.getters), copied(parent.setters)
  local class_getters, class_setters, class_meta = copied(parent.class_getters), copied(parent.class_setters), {}
  local meta = { __metatable = name, __tostring = host.text }

  function meta.__index(object, key)
    local member = members[key]
    if member ~= nil then return member end
    local get = getters[key]
    if get then return get(object) end
    return class_meta.__index(nil, key)
  end
  function meta.__newindex(object, key, value)
    local set = setters[key]
    if set then return set(object, value) end
    return class_meta.__newindex(nil, key, value)
  end

  function class_meta.__index(_, key)
    local member = members[key]
    if member ~= nil then return member end
    local get = class_getters[key]
    if get then return get() end
    error(name .. " has no member '" .. tostring(key) .. "'" .. spelled(key, members, getters, class_getters), 2)
  end
  function class_meta.__newindex(_, key, value)
    local set = class_setters[key]
    if not set then
      error(name .. " has no member '" .. tostring(key) .. "' that can be set" .. spelled(key, setters, class_setters), 2)
    end
    return set(value)
  end
  function class_meta.__tostring() return 'class ' .. name end

  local function put(into, member, value) into[member] = value end
  local places = {
    Method = function(member, f) (member:find '^__' and meta or members)[member] = f end,
    ClassMethod = function(member, f) members[member] = f end,
    Constant = function(member, value) members[member] = value end,
    Getter = function(member, f) getters[member] = f end,
    Setter = function(member, f) setters[member] = f end,
    ClassGetter = function(member, f) class_getters[member] = f end,
    ClassSetter = function(member, f) class_setters[member] = f end,
    Constructor = function(_, f) class_meta.__call = function(_, ...) return f(...) end end,
  }
  local function add(kind, member, value, signature)
    if signature then
      kind = kind:sub(5)
      local separator = kind == 'Method' and signature:find('void*', 1, true) and ':' or '.'
      value = fast(value, signature, name .. separator .. member, kind ~= 'Method')
    elseif type(value) == 'function' then
      value = raising(value)
    end
    places[kind](member, value)
  end

  classes[name] = {
    members = members, getters = getters, setters = setters,
    class_getters = class_getters, class_setters = class_setters, face = setmetatable({}, class_meta),
  }
  return meta, add
end

-- A class becomes a global variable when a script first uses its name.
setmetatable(_G, { __index = function(globals, name)
  if type(name) ~= 'string' or not host.know(name) then return nil end
  local face = classes[name].face
  rawset(globals, name, face)
  return face
end })

return traceback, define, open_module, setmetatable({}, { __mode = 'v' }), records
