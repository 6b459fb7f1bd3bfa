-- 帮战: the names of hostile players nearby turn red, and the server matches fighters of both guilds.
local Events = require 'base.Events'
local Network = require 'network.Network'
local Player = require 'login.Player'
local Toasts = require 'common.Toasts'
local Zones = require 'town.Zones'

local FLAG_BEARER = 32
local HOSTILE = Color(0.95, 0.4, 0.3, 1)

local GuildWar = {}

function GuildWar.fight() Network.send('m_fight_guild_pvp_match_tos') end

GuildWar.talks = {
  [FLAG_BEARER] = function()
    return '赤焰帮的旗插在哪儿，哪儿就是我们的地盘。不服？派个人出来！', { { text = '应战', act = GuildWar.fight }, { text = '改日' } }
  end,
}

-- The hostile players that came near the hero since it entered the map.
local hostile = {}

Events.on(CoreEvent.SCENE_ENTER_SCENE, function() hostile = {} end)

-- The core writes all names in its own colours again when the hero changes, and a player's name when that player does.
Events.on(Events.CROWD_CHANGED, function()
  for gid in pairs(hostile) do ScenesManager.Instance:SetGangNameColor(gid, HOSTILE) end
end)

Events.on(CoreEvent.SCENE_GANG_FIGHT_ZONE_ATTACK, function(gids)
  local scenes, names = ScenesManager.Instance, {}
  for _, gid in ipairs(gids) do
    if scenes:GetGangIdByGid(gid) ~= Player.gang then
      scenes:SetGangNameColor(gid, HOSTILE)
      hostile[gid] = true
      if Zones.isNew(gid) then names[#names + 1] = scenes:GetEntityWithLua(gid).name end
    end
  end
  if names[1] then Toasts.show('敌帮逼近：' .. table.concat(names, '、') .. '，点一下就能过招') end
end)

return GuildWar
