-- The servers to choose from, and the one that was chosen.
local Events = require 'base.Events'
local Json = require 'base.Json'
local Memory = require 'login.Memory'

local Servers = { zones = {}, list = {}, chosen = nil }

function Servers.find(id)
  for _, server in ipairs(Servers.list) do
    if server.server_id == id then return server end
  end
end

function Servers.choose(server)
  Servers.chosen = server
  local manager = ServerListManager.Instance
  manager.selectIp, manager.selectPort = server.ip_addr, tonumber(server.game_port)
  Memory.set('server_id', server.server_id)
  Events.send(Events.SERVER_CHOSEN, server)
end

-- Reads the text of the server list; on an error the core refuses the text.
function Servers.read(text)
  local document = Json.read(text)
  Servers.zones, Servers.list = document.zone_list, document.server_list
  local recommended = Servers.list[1] or error 'the server list is empty'
  for _, server in ipairs(Servers.list) do
    if server.recommend == '1' then recommended = server break end
  end
  Servers.choose(Servers.find(Memory.get 'server_id') or recommended)
end

return Servers
