-- Reports the player to the channel, and buys goods there.
local Json = require 'base.Json'
local Player = require 'login.Player'
local Servers = require 'login.Servers'

local Channel = {}

function Channel.reportEntry()
  SDKHandler.Instance:SetUserExtInfo(Json.write {
    [SDK.ACTION] = SDK.ACTION_ENTER_SERVER,
    [SDK.ZONE_ID] = Servers.chosen.server_id, [SDK.ZONE_NAME] = Servers.chosen.server_name,
    [SDK.ROLE_ID] = Player.id, [SDK.ROLE_NAME] = Player.name, [SDK.ROLE_LEVEL] = Player.level,
  })
end

-- The price counts in hundredths. The game server delivers the goods.
function Channel.buy(goods, name, price)
  SDKHandler.Instance:Pay(Json.write {
    appstoreProductId = goods, itemName = name, amount = price,
    cpOrderId = Player.id .. '-' .. Global.Instance.ServerNowTime, callbackInfo = goods,
    serverId = Servers.chosen.server_id, serverName = Servers.chosen.server_name,
    roleId = Player.id, roleName = Player.name, roleLv = Player.level,
  })
end

return Channel
