-- Protocol buffers.
--   pb.load(text)            learns the messages and enumerations of a text in the .proto language
--   pb.encode(name, table)   gives the bytes of a message
--   pb.decode(name, bytes)   gives its table; fields that the bytes lack are absent, repeated ones are empty lists
-- Enumerations are their values' names, or numbers without one. Whole numbers of 64 bits are decimal texts, as everywhere
-- between scripts and core; plain numbers are taken too.
local ffi, bit = require 'ffi', require 'bit'
local char, byte, concat = string.char, string.byte, table.concat

local pb, messages, enums = {}, {}, {}

-- The language ---------------------------------------------------------------------------------------------------------

local function make_grammar()
  local lpeg = require 'lpeg'
  local P, R, S, V, C, Cg, Ct, Cc = lpeg.P, lpeg.R, lpeg.S, lpeg.V, lpeg.C, lpeg.Cg, lpeg.Ct, lpeg.Cc
  local space = (S ' \t\r\n' + P '//' * (1 - P '\n') ^ 0 + P '/*' * (1 - P '*/') ^ 0 * P '*/') ^ 0
  local letter, digit = R('az', 'AZ') + '_', R '09'
  local word = C(letter * (letter + digit + '.') ^ 0) * space
  local number = C(P '-' ^ -1 * digit ^ 1) / tonumber * space
  local function sign(text) return P(text) * space end
  local function key(text) return P(text) * -(letter + digit) * space end
  local options = (sign '[' * (1 - P ']') ^ 0 * sign ']') ^ -1
  local skipped = (key 'syntax' + key 'package' + key 'option' + key 'import' + key 'reserved') * (1 - P ';') ^ 0 * sign ';' + sign ';'

  return P {
    space * Ct((V 'message' + V 'enum' + skipped) ^ 0) * -1,
    message = Ct(Cg(Cc 'message', 'kind') * key 'message' * Cg(word, 'name')
      * sign '{' * (V 'message' + V 'enum' + skipped + V 'field') ^ 0 * sign '}'),
    enum = Ct(Cg(Cc 'enum', 'kind') * key 'enum' * Cg(word, 'name')
      * sign '{' * (skipped + Ct(Cg(word, 'name') * sign '=' * Cg(number, 'number') * options * sign ';')) ^ 0 * sign '}'),
    field = Ct(Cg(Cc 'field', 'kind') * (key 'repeated' * Cg(Cc(true), 'repeated') + key 'optional' + key 'required') ^ -1
      * Cg(word, 'type') * Cg(word, 'name') * sign '=' * Cg(number, 'number') * options * sign ';'),
  }
end

local function learn(one)
  if one.kind == 'enum' then
    local names, numbers = {}, {}
    for _, value in ipairs(one) do names[value.number], numbers[value.name] = value.name, value.number end
    enums[one.name] = { names = names, numbers = numbers }
    return
  end
  local message = { byNumber = {}, fields = {} }
  for _, part in ipairs(one) do
    if part.kind == 'field' then
      message.byNumber[part.number] = part
      message.fields[#message.fields + 1] = part
    else
      learn(part)
    end
  end
  messages[one.name] = message
end

local grammar
function pb.load(text)
  grammar = grammar or make_grammar()
  local found = grammar:match(text) or error('this is not in the .proto language', 2)
  for _, one in ipairs(found) do learn(one) end
end

-- Whole numbers --------------------------------------------------------------------------------------------------------

local function to_long(value)
  if type(value) ~= 'string' then return ffi.cast('int64_t', value) end
  local digits = value:match '^%-?(%d+)$' or error("'" .. value .. "' is no whole number")
  local long = 0LL
  for i = 1, #digits do long = long * 10 + (byte(digits, i) - 48) end
  return value:find '^-' and -long or long
end

local function to_text(long) return (tostring(long):gsub('U?LL$', '')) end

local function write_varint(out, value)
  local rest = ffi.cast('uint64_t', value)
  while rest >= 128 do
    out[#out + 1] = char(tonumber(bit.band(rest, 127)) + 128)
    rest = bit.rshift(rest, 7)
  end
  out[#out + 1] = char(tonumber(rest))
end

local function read_varint(bytes, at)
  local value, shift = 0ULL, 0
  while true do
    local next = byte(bytes, at) or error 'the message is cut short'
    if shift > 63 then error 'a number is too long' end
    value = bit.bor(value, bit.lshift(ffi.cast('uint64_t', bit.band(next, 127)), shift))
    at, shift = at + 1, shift + 7
    if next < 128 then return value, at end
  end
end

-- The kinds of values --------------------------------------------------------------------------------------------------

local VARINT, FIXED64, BYTES, FIXED32 = 0, 1, 2, 5

local function zigzag(long) return bit.bxor(bit.lshift(long, 1), bit.arshift(long, 63)) end
local function unzigzag(value)
  return bit.bxor(ffi.cast('int64_t', bit.rshift(value, 1)), -ffi.cast('int64_t', bit.band(value, 1)))
end
local function to_int(value) return tonumber(ffi.cast('int32_t', ffi.cast('int64_t', value))) end

local function varint(write, read)
  return {
    wire = VARINT,
    write = function(out, value) write_varint(out, write(value)) end,
    read = function(bytes, at)
      local value, behind = read_varint(bytes, at)
      return read(value), behind
    end,
  }
end

local function fixed(kind, read, write)
  local size = ffi.sizeof(kind)
  local cell = ffi.new(kind .. '[1]')
  return {
    wire = size == 8 and FIXED64 or FIXED32,
    write = function(out, value)
      cell[0] = write and write(value) or value
      out[#out + 1] = ffi.string(cell, size)
    end,
    read = function(bytes, at)
      if at + size - 1 > #bytes then error 'the message is cut short' end
      ffi.copy(cell, bytes:sub(at, at + size - 1), size)
      return read(cell[0]), at + size
    end,
  }
end

local function counted(to_bytes, from_bytes)
  return {
    wire = BYTES,
    write = function(out, value)
      local bytes = to_bytes(value)
      write_varint(out, #bytes)
      out[#out + 1] = bytes
    end,
    read = function(bytes, at)
      local length, from = read_varint(bytes, at)
      length = tonumber(length)
      if from + length - 1 > #bytes then error 'the message is cut short' end
      return from_bytes(bytes:sub(from, from + length - 1)), from + length
    end,
  }
end

local function same(value) return value end

local kinds = {
  int32 = varint(to_long, to_int), int64 = varint(to_long, function(v) return to_text(ffi.cast('int64_t', v)) end),
  uint32 = varint(to_long, tonumber), uint64 = varint(to_long, to_text),
  sint32 = varint(function(v) return zigzag(to_long(v)) end, function(v) return tonumber(unzigzag(v)) end),
  sint64 = varint(function(v) return zigzag(to_long(v)) end, function(v) return to_text(unzigzag(v)) end),
  bool = varint(function(v) return v and 1 or 0 end, function(v) return v ~= 0 end),
  fixed32 = fixed('uint32_t', tonumber), sfixed32 = fixed('int32_t', tonumber),
  fixed64 = fixed('uint64_t', to_text, to_long), sfixed64 = fixed('int64_t', to_text, to_long),
  float = fixed('float', tonumber), double = fixed('double', tonumber),
  string = counted(same, same), bytes = counted(same, same),
}

local function kind_of(name)
  local known = kinds[name]
  if known then return known end
  if enums[name] then
    local names, numbers = enums[name].names, enums[name].numbers
    known = varint(function(v) return numbers[v] or to_long(v) end, function(v) return names[to_int(v)] or to_int(v) end)
  elseif messages[name] then
    known = counted(function(v) return pb.encode(name, v) end, function(v) return pb.decode(name, v) end)
  else
    error("there is no message '" .. tostring(name) .. "'", 3)
  end
  kinds[name] = known
  return known
end

-- Messages -------------------------------------------------------------------------------------------------------------

local function write_field(out, field, kind, value)
  write_varint(out, field.number * 8 + kind.wire)
  kind.write(out, value)
end

function pb.encode(name, message)
  local out = {}
  for _, field in ipairs((messages[name] or error("there is no message '" .. tostring(name) .. "'", 2)).fields) do
    local value, kind = message[field.name], kind_of(field.type)
    if value ~= nil and field.repeated then
      for _, item in ipairs(value) do write_field(out, field, kind, item) end
    elseif value ~= nil then
      write_field(out, field, kind, value)
    end
  end
  return concat(out)
end

-- Other encoders may combine a list of numbers into one block.
local function read_block(kind, list, block)
  local at = 1
  while at <= #block do list[#list + 1], at = kind.read(block, at) end
end

local function skip(wire, bytes, at)
  local _
  if wire == VARINT then _, at = read_varint(bytes, at) return at end
  if wire == FIXED64 then return at + 8 end
  if wire == FIXED32 then return at + 4 end
  if wire == BYTES then _, at = kinds.bytes.read(bytes, at) return at end
  error('a field has the unknown form ' .. wire)
end

function pb.decode(name, bytes)
  local known = messages[name] or error("there is no message '" .. tostring(name) .. "'", 2)
  local message, at = {}, 1
  for _, field in ipairs(known.fields) do
    if field.repeated then message[field.name] = {} end
  end
  while at <= #bytes do
    local tag
    tag, at = read_varint(bytes, at)
    local wire, field = tonumber(bit.band(tag, 7)), known.byNumber[tonumber(bit.rshift(tag, 3))]
    local kind = field and kind_of(field.type)
    if not field then
      at = skip(wire, bytes, at)
    elseif field.repeated and wire == BYTES and kind.wire ~= BYTES then
      local block
      block, at = kinds.bytes.read(bytes, at)
      read_block(kind, message[field.name], block)
    elseif wire ~= kind.wire then
      error("the field '" .. field.name .. "' has another type in the bytes")
    else
      local value
      value, at = kind.read(bytes, at)
      if field.repeated then
        local list = message[field.name]
        list[#list + 1] = value
      else
        message[field.name] = value
      end
    end
  end
  if at > #bytes + 1 then error 'the message is cut short' end
  return message
end

return pb
