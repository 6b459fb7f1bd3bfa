-- Reads and writes JSON texts.
local lpeg = require 'lpeg'
local P, R, S, V, C, Cc, Cf, Cg, Cs, Ct = lpeg.P, lpeg.R, lpeg.S, lpeg.V, lpeg.C, lpeg.Cc, lpeg.Cf, lpeg.Cg, lpeg.Cs, lpeg.Ct

local Json = {}

local space = S ' \t\r\n' ^ 0
local function sign(text) return P(text) * space end

local escapes = { b = '\b', f = '\f', n = '\n', r = '\r', t = '\t' }
local function utf8(digits)
  local code = tonumber(digits, 16)
  if code < 0x80 then return string.char(code) end
  if code < 0x800 then return string.char(0xC0 + math.floor(code / 64), 0x80 + code % 64) end
  return string.char(0xE0 + math.floor(code / 4096), 0x80 + math.floor(code / 64) % 64, 0x80 + code % 64)
end
local hex = R('09', 'af', 'AF')
local escape = P '\\' / '' * (P 'u' / '' * (C(hex * hex * hex * hex) / utf8) + C(P(1)) / function(c) return escapes[c] or c end)
local text = P '"' * Cs((escape + (1 - S '"\\')) ^ 0) * sign '"'
local number = C(P '-' ^ -1 * R '09' ^ 1 * (P '.' * R '09' ^ 1) ^ -1 * (S 'eE' * S '+-' ^ -1 * R '09' ^ 1) ^ -1) / tonumber * space

local function put(map, key, value)
  map[key] = value
  return map
end

local document = P {
  space * V 'value' * -1,
  value = text + number + V 'map' + V 'list' + sign 'true' * Cc(true) + sign 'false' * Cc(false) + sign 'null' * Cc(nil),
  map = sign '{' * Cf(Ct '' * (V 'entry' * (sign ',' * V 'entry') ^ 0) ^ -1, put) * sign '}',
  entry = Cg(text * sign ':' * V 'value'),
  list = sign '[' * Ct((V 'value' * (sign ',' * V 'value') ^ 0) ^ -1) * sign ']',
}

-- An error when the text is no JSON.
function Json.read(source)
  local value = document:match(source)
  if value == nil then error('this is no JSON: ' .. source:sub(1, 40), 2) end
  return value
end

local function quote(value)
  return '"' .. value:gsub('[%c"\\]', function(c) return ('\\u%04x'):format(c:byte()) end) .. '"'
end

-- A record of texts and numbers.
function Json.write(record)
  local entries = {}
  for key, value in pairs(record) do
    entries[#entries + 1] = quote(key) .. ':' .. (type(value) == 'number' and value or quote(value))
  end
  return '{' .. table.concat(entries, ',') .. '}'
end

return Json
