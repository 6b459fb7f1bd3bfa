-- The last account and server. Preferences keep only texts, so the record's bytes are written as digits.
local KEY = 'LAST_LOGIN'

pb.load [[
  message LastLogin {
    string account = 1;
    string server_id = 2;
  }
]]

local function to_digits(bytes)
  return (bytes:gsub('.', function(c) return ('%02x'):format(c:byte()) end))
end

local function to_bytes(digits)
  return (digits:gsub('%x%x', function(two) return string.char(tonumber(two, 16)) end))
end

local Memory = {}
local kept, record = pcall(pb.decode, 'LastLogin', to_bytes(Preferences.GetText(KEY, '')))
if not kept then record = {} end

function Memory.get(field)
  return record[field] or ''
end

function Memory.set(field, value)
  record[field] = value
  Preferences.Set(KEY, to_digits(pb.encode('LastLogin', record)))
end

return Memory
