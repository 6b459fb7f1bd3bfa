-- The scripts' own talk with the server: whole payloads go out, bodies come in and become events named for their message.
local Codec = require 'network.Codec'
local Events = require 'base.Events'
local Messages = require 'network.Messages'

local SCRIPT_PACKET = 4

local Network = {}

function Network.send(name, message)
  local known = Messages.sent[name]
  LuaSocketManager.Instance:Send(struct.pack('>BH', SCRIPT_PACKET, known.id) .. Codec.write(known.fields, message))
end

Events.on('C2L_PROTO_TO_LUA', function(packet)
  local id, body = struct.unpack('>H', packet)
  local known = Messages.received[id]
  if known then Events.send(known.name, Codec.read(known.fields, packet:sub(body))) end
end)

return Network
