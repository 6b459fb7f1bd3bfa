-- Writes and reads messages field by field. Numbers are big-endian; texts, lists and records stand behind the count of their
-- bytes. A message that ends early leaves its last fields out.
local Messages = require 'network.Messages'
local refuse = require 'base.Refuse'

local Codec = {}

local function write_counted(buffer, bytes)
  buffer:WriteShort(#bytes)
  buffer:WriteByteArray(bytes)
end

local writers = {
  bool = function(buffer, value) buffer:WriteByte(value and 1 or 0) end,
  uint8 = function(buffer, value) buffer:WriteByte(value or 0) end,
  int16 = function(buffer, value) buffer:WriteShort(value or 0) end,
  int32 = function(buffer, value) buffer:WriteInt(value or 0) end,
  float32 = function(buffer, value) buffer:WriteFloat(value or 0) end,
  int64 = function(buffer, value) buffer:WriteLong(value or '0') end,
  string = function(buffer, value) write_counted(buffer, value or '') end,
}

local readers = {
  bool = function(buffer) return buffer:ReadByte() == 1 end,
  uint8 = function(buffer) return buffer:ReadByte() end,
  int16 = function(buffer) return buffer:ReadShort() end,
  int32 = function(buffer) return buffer:ReadInt() end,
  float32 = function(buffer) return buffer:ReadFloat() end,
  int64 = function(buffer) return buffer:ReadLong() end,
  string = function(buffer) return buffer:ReadString(buffer:ReadUShort()) end,
}

-- A class's fields in the order of the wire; they are written "name:type", lists "name:type[]".
local fields_of = setmetatable({}, { __index = function(known, class)
  local fields = {}
  for name, type, list in Messages[class].fields:gmatch '([%w_]+):([%w_]+)(%[?%]?)' do
    fields[#fields + 1] = { name = name, type = type, isList = list ~= '' }
    fields[name] = true
  end
  known[class] = fields
  return fields
end })

local function write_field(buffer, field, value)
  local writer = writers[field.type]
  if not field.isList then return writer(buffer, value) end
  local list = ByteBuffer()
  for _, item in ipairs(value or {}) do writer(list, item) end
  write_counted(buffer, list:ToBytes())
end

local function write(buffer, class, message)
  local fields = fields_of[class]
  for name in pairs(message) do
    if not fields[name] then refuse(class .. ' has no field ' .. tostring(name)) end
  end
  for _, field in ipairs(fields) do
    local fine, problem = pcall(write_field, buffer, field, message[field.name])
    -- A value that does not fit is reported at the line that sends the message, not here.
    if not fine then refuse(('%s.%s: %s'):format(class, field.name, problem:gsub('^[^\n]-:%d+: ', ''))) end
  end
end

local function read(buffer, class)
  local message = {}
  for _, field in ipairs(fields_of[class]) do
    -- "IsEnd" holds while bytes remain.
    if not buffer.IsEnd then break end
    local reader = readers[field.type]
    if field.isList then
      local items, list = ByteBuffer(buffer:ReadByteArray(buffer:ReadUShort())), {}
      while items.IsEnd do list[#list + 1] = reader(items) end
      message[field.name] = list
    else
      message[field.name] = reader(buffer)
    end
  end
  return message
end

-- Every other type is a record's class. A record that is not there is an empty table.
setmetatable(writers, { __index = function(known, class)
  known[class] = function(buffer, value) write_counted(buffer, value and next(value) and Codec.write(class, value) or '') end
  return known[class]
end })
setmetatable(readers, { __index = function(known, class)
  known[class] = function(buffer) return Codec.read(class, buffer:ReadByteArray(buffer:ReadUShort())) end
  return known[class]
end })

-- A notice is the number of a text and the values for its placeholders, each value behind its kind.
local TEXT, NUMBER = 1, 3
function readers.p_msg(buffer)
  local notice, places = ByteBuffer(buffer:ReadByteArray(buffer:ReadUShort())), {}
  if not notice.IsEnd then return {} end
  local id = notice:ReadInt()
  while notice.IsEnd do
    local kind = notice:ReadByte()
    if kind == TEXT then places[#places + 1] = notice:ReadString(notice:ReadShort())
    elseif kind == NUMBER then places[#places + 1] = notice:ReadInt() end
  end
  local text = Lang.Instance:GetMessage(id):gsub('{(%d+)}', function(place) return places[place + 1] or '' end)
  return { id = id, msg = text }
end

function Codec.write(class, message)
  local buffer = ByteBuffer()
  write(buffer, class, message)
  return buffer:ToBytes()
end

function Codec.read(class, bytes)
  return read(ByteBuffer(bytes), class)
end

return Codec
