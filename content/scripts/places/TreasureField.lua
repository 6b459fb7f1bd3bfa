-- 宝地: another player that the hero runs into shows a chest, which a click opens, but only once.
local Events = require 'base.Events'
local Network = require 'network.Network'
local Toasts = require 'common.Toasts'
local Zones = require 'town.Zones'

local CHEST = 't_ui_baoxiang'

local opened = {}
-- The chests that the server has not answered for yet, by their numbers in messages.
local asked = {}

-- The next player may have another hero.
Events.on(CoreEvent.LOGIN_RESET_LOGIN, function() opened = {} end)

Events.on(CoreEvent.SCENE_TREASURE_ZONE_ATTACK, function(gid)
  if not Zones.meet(gid, opened[gid] and '%s的箱子早就空了' or '撞上了%s，快点开宝箱！') or opened[gid] then return end
  ScenesManager.Instance:GetEntityWithLua(gid):AddTreasureZoneEffect(CHEST, 1)
end)

Events.on(CoreEvent.SCENE_TREASURE_ZONE_CLICK_CHEST, function(gid)
  if opened[gid] then return Toasts.show '箱子早就空了' end
  local thing = tonumber(gid)
  opened[gid], asked[thing] = true, true
  Network.send('m_play_collect_thing_tos', { thing_id = thing })
  -- Without the chest beside it, the 0 would say nothing.
  local entity = ScenesManager.Instance:GetEntityWithLua(gid)
  if entity then entity:AddTreasureZoneEffect(CHEST, 0) end
end)

-- The carrier may have left at the moment of the click.
Events.on('m_play_collect_thing_toc', function(answer)
  if not asked[answer.thing_id] then return end
  asked[answer.thing_id] = nil
  if answer.num > 0 then return Toasts.show '宝箱打开了' end
  opened[('%d'):format(answer.thing_id)] = nil
  Toasts.show '慢了一步，什么也没拿到'
end)
