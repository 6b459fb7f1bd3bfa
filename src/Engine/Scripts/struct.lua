-- Numbers and texts as raw bytes.
--   struct.pack(format, ...)            gives the bytes of the values
--   struct.unpack(format, bytes, from)  gives the values and the place behind them; from is 1 when left out
--   struct.size(format)                 gives the length, where no text in the format makes it depend on the values
-- A format is a row of letters:
--   > < =       big, little or this machine's byte order for what follows
--   b B h H     whole numbers of 1 and 2 bytes, with and without sign
--   i I l L     of 4 and 8 bytes, or as many as the digit behind says
--   f d         fractional numbers of 4 and 8 bytes
--   s           a text that ends with a zero byte
--   c5 c0       a text of 5 bytes, or of as many as the number before it says
--   x           a byte without meaning
-- Whole numbers that a script's numbers can't hold are LuaJIT's 64-bit numbers.
local ffi, bit = require 'ffi', require 'bit'
local byte, char, rep = string.byte, string.char, string.rep

local sizes = { b = 1, h = 2, i = 4, l = 8 }
local union = ffi.new 'union { float f; double d; uint8_t bytes[8]; }'
local struct = {}

local function integer(value, size, big)
  -- Rounded towards zero, with negative numbers in two's complement.
  local rest = ffi.cast('int64_t', value)
  local bytes = {}
  for i = 1, size do
    bytes[big and size + 1 - i or i] = char(tonumber(bit.band(rest, 255)))
    rest = bit.arshift(rest, 8)
  end
  return table.concat(bytes)
end

local function to_integer(bytes, at, size, big, signed)
  local value = 0ULL
  for i = 0, size - 1 do value = value * 256 + byte(bytes, big and at + i or at + size - 1 - i) end
  if signed then
    local unused = 64 - size * 8
    value = bit.arshift(ffi.cast('int64_t', bit.lshift(value, unused)), unused)
    return value <= 0x1fffffffffffffLL and value >= -0x1fffffffffffffLL and tonumber(value) or value
  end
  return value <= 0x1fffffffffffffULL and tonumber(value) or value
end

-- Calls visit(kind, size, big) for every value in the format.
local function each(format, visit)
  local big = false
  for letter, digits in format:gmatch '(%S)(%d*)' do
    local size = tonumber(digits)
    if letter == '>' then big = true
    elseif letter == '<' or letter == '=' then big = ffi.abi 'be' and letter == '='
    elseif sizes[letter:lower()] then
      size = size or sizes[letter:lower()]
      if size < 1 or size > 8 then error('a whole number has 1 to 8 bytes, not ' .. size, 3) end
      visit(letter:lower() == letter and 'signed' or 'unsigned', size, big)
    elseif letter == 'f' or letter == 'd' then visit(letter, letter == 'f' and 4 or 8, big)
    elseif letter == 's' or letter == 'x' then visit(letter, 1, big)
    elseif letter == 'c' then visit('c', size or 1, big)
    else error("invalid format letter '" .. letter .. "'", 3) end
  end
end

function struct.pack(format, ...)
  local out, values, at = {}, { ... }, 0
  each(format, function(kind, size, big)
    if kind == 'x' then out[#out + 1] = '\0' return end
    at = at + 1
    local value = values[at]
    if value == nil then error('value ' .. at .. ' is missing', 3) end
    if kind == 's' then out[#out + 1] = value .. '\0'
    elseif kind == 'c' then
      if size > #value then error('text ' .. at .. ' has fewer than ' .. size .. ' bytes', 3) end
      out[#out + 1] = size == 0 and value or value:sub(1, size)
    elseif kind == 'f' or kind == 'd' then
      union[kind] = value
      local bytes = ffi.string(union.bytes, size)
      out[#out + 1] = big == ffi.abi 'be' and bytes or bytes:reverse()
    else out[#out + 1] = integer(value, size, big) end
  end)
  return table.concat(out)
end

function struct.unpack(format, bytes, from)
  local at, values, count = from or 1, {}, 0
  each(format, function(kind, size, big)
    if kind == 'c' and size == 0 then
      size = values[count]
      if type(size) ~= 'number' or size < 0 then error('no length lies before the text', 3) end
      values[count], count = nil, count - 1
    end
    if at + size - 1 > #bytes then error('the bytes are too short', 3) end
    count = count + 1
    if kind == 'x' then count = count - 1
    elseif kind == 's' then
      local last = bytes:find('\0', at, true) or error('the text does not end', 3)
      values[count], size = bytes:sub(at, last - 1), last - at + 1
    elseif kind == 'c' then values[count] = bytes:sub(at, at + size - 1)
    elseif kind == 'f' or kind == 'd' then
      local part = bytes:sub(at, at + size - 1)
      ffi.copy(union.bytes, big == ffi.abi 'be' and part or part:reverse(), size)
      values[count] = union[kind]
    else values[count] = to_integer(bytes, at, size, big, kind == 'signed') end
    at = at + size
  end)
  values[count + 1] = at
  return unpack(values, 1, count + 1)
end

function struct.size(format)
  local size = 0
  each(format, function(kind, length)
    if kind == 's' or length == 0 then error('the format has a text of any length', 3) end
    size = size + length
  end)
  return size
end

return struct
