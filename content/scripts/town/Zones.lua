-- Places with rules of their own, where messages tell which players and monsters the hero meets.
local Crowd = require 'town.Crowd'
local Events = require 'base.Events'
local Network = require 'network.Network'
local Toasts = require 'common.Toasts'

local CULTIVATED_LAND, ROYALE, FRONT = 1005, 1006, 1008
local MODULE = 7
local STUMP = 112
local ENEMY, WALKS, STOPPED = 4, 0, 1
local CHEST = 't_ui_baoxiang'
-- How fast and how far a stump runs that is driven away, and when it dares to come back.
local FLIGHT, FLIGHT_WAY, FLIGHT_SECONDS, ABSENCE_SECONDS = 500, 8, 1.5, 12

local Zones = {}

local function name_of(gid)
  local entity = ScenesManager.Instance:GetEntityWithLua(gid)
  return entity and entity.name or '有人'
end

function Zones.isCompanion(role) return role.team_id ~= 0 and role.team_id == Crowd.own.team_id end

-- Each role outside the hero's team counts once a visit.
local met = {}

function Zones.isNew(gid)
  local role = Crowd.others[gid]
  if met[gid] or role and Zones.isCompanion(role) then return false end
  met[gid] = true
  return true
end

Events.on(CoreEvent.SCENE_ENTER_SCENE, function() met = {} end)
-- A role that comes back to the map counts again: its chest went with it.
Events.on('m_map_role_quit_toc', function(quit) met[quit.role_id] = nil end)

-- In the free-for-all the hero may fight all roles outside the team, and at the front the members of other guilds.
function Zones.isRival(role)
  local scene = ScenesManager.Instance:GetCurrentSceneID()
  if scene == FRONT then return role.guild_id ~= Crowd.own.guild_id end
  return scene == ROYALE and not Zones.isCompanion(role)
end

local function place(map, id, name, x, z)
  local request = DynamicEntityParam()
  request.mapId, request.moduleId, request.selfId, request.charId, request.name = map, MODULE, id, STUMP, name
  request.pos = Vector3(x, 0, z)
  SceneDynamicEntityManager.Instance:AddEntity(request)
end

-- Where the stumps eat, among the herbs.
local THIEVES = { { -10.4, -2.2 }, { -13.4, -3.7 }, { -11.6, -6.4 } }

local function place_thief(i) place(CULTIVATED_LAND, i, '偷吃灵草的竹墩', THIEVES[i][1], THIEVES[i][2]) end

-- The stump runs from the hero, vanishes, and comes back later.
local function drive_away(i)
  local people = SceneDynamicEntityManager.Instance
  local thief = people:GetEntityBase(MODULE, i)
  if not thief or thief.camp ~= ENEMY then return end
  Toasts.show(thief.name .. '被你撵跑了')
  thief.camp, thief.MoveSpeed = 0, FLIGHT
  local way = thief.position - EntityManager.Instance.EntityRole.position
  thief:PathTo(thief.position + way / way:Length() * FLIGHT_WAY, nil, true)
  TweenTools.CreateSequence():AppendPause(FLIGHT_SECONDS):AppendCall(function() people:RemoveEntity(MODULE, i) end)
    :AppendPause(ABSENCE_SECONDS):AppendCall(function() place_thief(i) end)
end

-- The stumps of the free-for-all, and the patrol of each: on the same one they would walk inside each other.
local patrols = { [11] = 1, [12] = 2 }

-- From now on the core shows the stumps whenever their map is entered, on whatever way the hero gets there.
Events.on('m_client_enter_game_toc', function(enter)
  for i = 1, #THIEVES do place_thief(i) end
  -- The patrols began when the server opened, so all players see the stumps at the same place.
  local model = SceneBattleRoyaleModel.Instance
  model:InitData(1, 1, tonumber(enter.server_open_time))
  for id, patrol in pairs(patrols) do
    place(ROYALE, id, '巡场竹墩', 0, -4)
    model:UpdateMonsterState(id, MODULE, patrol, WALKS)
  end
end)

Events.on(CoreEvent.SCENE_GANG_FIRE_INFO, function(gids)
  for _, gid in ipairs(gids) do
    if Zones.isNew(gid) then Toasts.show(name_of(gid) .. '也来烤火了') end
  end
end)

-- Another player that the hero runs into shows a chest, which a click opens, but only once.
local opened = {}

-- The next player may have another hero.
Events.on(CoreEvent.LOGIN_RESET_LOGIN, function() opened = {} end)

Events.on(CoreEvent.SCENE_TREASURE_ZONE_ATTACK, function(gid)
  if opened[gid] or not Zones.isNew(gid) then return end
  Toasts.show('撞上了' .. name_of(gid) .. '，快点开宝箱！')
  ScenesManager.Instance:GetEntityWithLua(gid):AddTreasureZoneEffect(CHEST, 1)
end)

-- The chests that the server has not answered for yet, by their numbers in messages.
local asked = {}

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

Events.on(CoreEvent.SCENE_CULTIVATE_LAND_ATTACK, function(gid)
  for i = 1, #THIEVES do
    if SceneDynamicEntityManager.Instance:GetGidForLua(MODULE, i) == gid then drive_away(i) end
  end
end)

-- After a click on a stump the hero has arrived there.
Events.on(CoreEvent.C2L_ARRIVE_DYNAMIC_ENTITY .. '_' .. MODULE, function(id)
  if ScenesManager.Instance:GetCurrentSceneID() == CULTIVATED_LAND then drive_away(id) end
end)

Events.on(CoreEvent.C2L_BATTLE_ROYAL_KILL_PLAYER, function(gid)
  if Zones.isNew(gid) then Toasts.show('撞上了' .. name_of(gid) .. '，点一下就能过招') end
end)

-- A stump that was touched stands still, and walks on after a while.
Events.on(CoreEvent.C2L_BATTLE_ROYAL_KILL_MONSTER, function(id)
  local model = SceneBattleRoyaleModel.Instance
  if model:GetMonsterStateType(id, MODULE) ~= WALKS then return end
  Toasts.show '竹墩愣住了'
  model:UpdateMonsterState(id, MODULE, patrols[id], STOPPED)
  TweenTools.CreateSequence():AppendPause(5):AppendCall(function() model:UpdateMonsterState(id, MODULE, patrols[id], WALKS) end)
end)

Events.on(CoreEvent.C2L_DYNAMIC_ENTITY_MODEL_LOADED .. '_' .. MODULE, function(id)
  local entity = SceneDynamicEntityManager.Instance:GetEntityBase(MODULE, id)
  if entity and ScenesManager.Instance:GetCurrentSceneID() == CULTIVATED_LAND then entity.camp = ENEMY end
end)

return Zones
