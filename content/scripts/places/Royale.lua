-- 大乱斗: stumps walk their rounds, and other players can be challenged.
local Events = require 'base.Events'
local Toasts = require 'common.Toasts'
local Zones = require 'town.Zones'

local MODULE, STUMP = 8, 112
local WALKS, STOPPED = 0, 1
local REST = 5

-- Each stump's number is that of its patrol: on the same one they would walk inside each other.
local PATROLS = 2

-- From now on the core shows the stumps whenever their map is entered, on whatever way the hero gets there.
Events.on('m_client_enter_game_toc', function(enter)
  -- The patrols began when the server opened, so all players see the stumps at the same place.
  local model = SceneBattleRoyaleModel.Instance
  model:InitData(1, 1, tonumber(enter.server_open_time))
  for id = 1, PATROLS do
    local stump = DynamicEntityParam()
    stump.mapId, stump.moduleId, stump.selfId, stump.charId, stump.name = Zones.ROYALE, MODULE, id, STUMP, '巡场竹墩'
    stump.pos = Vector3(0, 0, -4)
    SceneDynamicEntityManager.Instance:AddEntity(stump)
    model:UpdateMonsterState(id, MODULE, id, WALKS)
  end
end)

-- A stump that was touched stands still, and walks on after a while.
Events.on(CoreEvent.C2L_BATTLE_ROYAL_KILL_MONSTER, function(id)
  local model = SceneBattleRoyaleModel.Instance
  if model:GetMonsterStateType(id, MODULE) ~= WALKS then return end
  Toasts.show '竹墩愣住了'
  model:UpdateMonsterState(id, MODULE, id, STOPPED)
  TweenTools.CreateSequence():AppendPause(REST):AppendCall(function() model:UpdateMonsterState(id, MODULE, id, WALKS) end)
end)

Events.on(CoreEvent.C2L_BATTLE_ROYAL_KILL_PLAYER, function(gid) Zones.meet(gid, '撞上了%s，点一下就能过招') end)
