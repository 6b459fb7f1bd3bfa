-- A value in one line, for the log. Login tokens stay hidden.
local function describe(value)
  if type(value) ~= 'table' then return tostring(value) end
  local parts = {}
  for key, part in pairs(value) do
    local shown = tostring(key):find 'token' and '***' or describe(part)
    parts[#parts + 1] = type(key) == 'number' and shown or key .. '=' .. shown
  end
  return '{' .. table.concat(parts, ', ') .. '}'
end

return describe
