-- A storyteller that scripts add to the town. The figure wanders between two places and tells a line at each.
local Events = require 'base.Events'

local HOME, MODULE, ID = 1001, 3, 1
local TITLE = 102
local SPEED, PAUSE = 200, 6
local WAVES = 11

local places = { Vector3(-3.1, 0, 8.2), Vector3(2.5, 0, 7.5) }
local lines = { '话说那石狮子，原是镇门口的一块青石……', '灯会那夜，湖上漂来一盏没有主的荷花灯。', '欲知后事，且听下回分解！' }
local told = 0

local function look()
  local data = LookDataForLua()
  data.modelId, data.bodySkinId, data.bodyMatId, data.headSkinId, data.headMatId = 1001, 1002, 1001, 1201, 1001
  return data
end

local function tell()
  told = told + 1
  local people = SceneDynamicEntityManager.Instance
  people:Say(MODULE, ID, lines[told % #lines + 1])
  people:SetAnimatorState(MODULE, ID, WAVES)
end

local walk = TimerForLua()

-- The storyteller begins to walk when the model has loaded, and is removed whenever the town is left.
Events.on(CoreEvent.C2L_DYNAMIC_ENTITY_MODEL_LOADED .. '_' .. MODULE, function(id)
  CoreDispatcher.Dispatch(CoreEvent.SET_NICK_NAME, ('%d_%d_%d'):format(MODULE, id, TITLE))
  walk:StopTimer()
  walk:BeginTimerBeat(PAUSE, function()
    local gid = SceneDynamicEntityManager.Instance:GetGidForLua(MODULE, id)
    if gid == '0' then return walk:StopTimer() end
    MoveManager.MoveToPosByGid(gid, places[told % #places + 1], SPEED, tell)
  end)
end)

Events.on(CoreEvent.C2L_ARRIVE_DYNAMIC_ENTITY .. '_' .. MODULE, tell)

Events.on('m_client_enter_game_toc', function()
  local person = DynamicEntityParam()
  person.mapId, person.moduleId, person.selfId, person.name = HOME, MODULE, ID, '说书人'
  person.bodySize, person.boxSize = Vector3(0.6, 1.8, 0.6), Vector3(0.8, 1.8, 0.8)
  person.pos, person.lookDataForLua = places[1], look()
  SceneDynamicEntityManager.Instance:AddEntity(person)
end)
