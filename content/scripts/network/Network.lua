-- The scripts' own talk with the server: whole payloads go out, bodies come in and become events named for their message.
local Codec = require 'network.Codec'
local describe = require 'base.Describe'
local Events = require 'base.Events'
local Messages = require 'network.Messages'
local refuse = require 'base.Refuse'

local SCRIPT_PACKET = 4

local Network = {}
local received, noticed = {}, {}
for name, message in pairs(Messages) do
  if name:find '_toc$' and message.id > 0 then
    received[message.id] = name
    noticed[name] = message.fields:find 'reason:p_msg'
  end
end

-- A message without fields needs no table.
function Network.send(name, message)
  message = message or {}
  local class = name:find '_tos$' and rawget(Messages, name) or refuse('there is no message ' .. name .. ' to the server')
  if Events.traced then print('sent', name, describe(message)) end
  LuaSocketManager.Instance:Send(struct.pack('>BH', SCRIPT_PACKET, class.id) .. Codec.write(name, message))
end

Events.on(CoreEvent.C2L_PROTO_TO_LUA, function(packet)
  local id, body = struct.unpack('>H', packet)
  local name = received[id]
  -- Most messages have no listener, and are not even decoded.
  if not name or not (noticed[name] or Events.isHeard(name)) then return end
  local message = Codec.read(name, packet:sub(body))
  -- The player is always shown why a request was refused, whether or not a listener handles the answer.
  local notice = noticed[name] and message.reason and message.reason.msg or ''
  if notice ~= '' then Events.send(CoreEvent.LUA_SHOW_QUICK_TIPS, notice) end
  Events.send(name, message)
end)

return Network
