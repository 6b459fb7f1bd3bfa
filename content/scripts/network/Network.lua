-- The scripts' own talk with the server: whole payloads go out, bodies come in and become events named for their message.
local Codec = require 'network.Codec'
local Events = require 'base.Events'
local Messages = require 'network.Messages'

local SCRIPT_PACKET = 4

local Network = {}
local received = {}
for name, message in pairs(Messages) do
  if name:find '_toc$' and message.id > 0 then received[message.id] = name end
end

function Network.send(name, message)
  LuaSocketManager.Instance:Send(struct.pack('>BH', SCRIPT_PACKET, Messages[name].id) .. Codec.write(name, message))
end

Events.on(CoreEvent.C2L_PROTO_TO_LUA, function(packet)
  local id, body = struct.unpack('>H', packet)
  local name = received[id]
  -- Most are for nobody here: they are not even read.
  if name and Events.isHeard(name) then Events.send(name, Codec.read(name, packet:sub(body))) end
end)

return Network
