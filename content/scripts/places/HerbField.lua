-- 灵田: stumps eat the herbs, and the hero drives them away.
local Events = require 'base.Events'
local Toasts = require 'common.Toasts'

local FIELD, MODULE, STUMP = 1005, 7, 112
local ENEMY = 4
-- How fast and how far a stump runs that is driven away, and when it dares to come back.
local FLIGHT, FLIGHT_WAY, FLIGHT_SECONDS, ABSENCE_SECONDS = 500, 8, 1.5, 12

-- Where the stumps eat.
local places = { Vector3(-10.4, 0, -2.2), Vector3(-13.4, 0, -3.7), Vector3(-11.6, 0, -6.4) }

-- From now on the core shows the stump whenever the field is entered, on whatever way the hero gets there.
local function add(id)
  local stump = DynamicEntityParam()
  stump.mapId, stump.moduleId, stump.selfId, stump.charId, stump.name = FIELD, MODULE, id, STUMP, '偷吃灵草的竹墩'
  stump.pos = places[id]
  SceneDynamicEntityManager.Instance:AddEntity(stump)
end

-- The stump runs from the hero, vanishes, and comes back later.
local function drive_away(id)
  local people = SceneDynamicEntityManager.Instance
  local stump = people:GetEntityBase(MODULE, id)
  if not stump or stump.camp ~= ENEMY then return end
  Toasts.show(stump.name .. '被你撵跑了')
  stump.camp, stump.MoveSpeed = 0, FLIGHT
  local way = stump.position - EntityManager.Instance.EntityRole.position
  stump:PathTo(stump.position + way / way:Length() * FLIGHT_WAY, nil, true)
  TweenTools.CreateSequence():AppendPause(FLIGHT_SECONDS):AppendCall(function() people:RemoveEntity(MODULE, id) end)
    :AppendPause(ABSENCE_SECONDS):AppendCall(function() add(id) end)
end

Events.on('m_client_enter_game_toc', function()
  for id = 1, #places do add(id) end
end)

Events.on(CoreEvent.C2L_DYNAMIC_ENTITY_MODEL_LOADED .. '_' .. MODULE, function(id)
  local stump = SceneDynamicEntityManager.Instance:GetEntityBase(MODULE, id)
  if stump then stump.camp = ENEMY end
end)

Events.on(CoreEvent.SCENE_CULTIVATE_LAND_ATTACK, function(gid)
  for id = 1, #places do
    if SceneDynamicEntityManager.Instance:GetGidForLua(MODULE, id) == gid then drive_away(id) end
  end
end)

-- After a click on a stump the hero has arrived there.
Events.on(CoreEvent.C2L_ARRIVE_DYNAMIC_ENTITY .. '_' .. MODULE, drive_away)
