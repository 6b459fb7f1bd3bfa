-- Writes and reads messages field by field. Numbers are big-endian; texts, lists and records stand behind the count of their
-- bytes. A message that ends early leaves its last fields out.
local Codec = {}
local records = {}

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

local function write(buffer, fields, message)
  for _, field in ipairs(fields) do
    local value, writer = message[field.name], writers[field.type]
    if field.isList then
      local list = ByteBuffer()
      for _, item in ipairs(value or {}) do writer(list, item) end
      write_counted(buffer, list:ToBytes())
    else
      writer(buffer, value)
    end
  end
end

local function read(buffer, fields)
  local message = {}
  for _, field in ipairs(fields) do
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

-- Fields are written "name:type", lists "name:type[]".
function Codec.fields(layout)
  local fields = {}
  for name, type, list in layout:gmatch '([%w_]+):([%w_]+)(%[?%]?)' do
    fields[#fields + 1] = { name = name, type = type, isList = list ~= '' }
  end
  return fields
end

function Codec.record(name, layout)
  local fields = Codec.fields(layout)
  writers[name] = function(buffer, value)
    local record = ByteBuffer()
    if value then write(record, fields, value) end
    write_counted(buffer, record:ToBytes())
  end
  readers[name] = function(buffer) return read(ByteBuffer(buffer:ReadByteArray(buffer:ReadUShort())), fields) end
end

function Codec.write(fields, message)
  local buffer = ByteBuffer()
  write(buffer, fields, message)
  return buffer:ToBytes()
end

function Codec.read(fields, bytes)
  return read(ByteBuffer(bytes), fields)
end

return Codec
