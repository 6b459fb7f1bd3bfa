-- The marks over townspeople who have a task.
local Events = require 'base.Events'
local Progress = require 'base.Progress'

local MAYOR = 1
local NOTHING, HAS_TASK, IS_CONTENT = 0, 2, 3

-- The first victory is told to the mayor once.
local function state_of_mayor()
  if not Progress.has 'FIRST_VICTORY' then return HAS_TASK end
  return Progress.has 'VICTORY_TOLD' and NOTHING or IS_CONTENT
end

local function mark_people()
  local task = NpcTaskParam()
  task.npcId, task.taskState = MAYOR, state_of_mayor()
  CoreDispatcher.Dispatch(CoreEvent.NPC_TASK_STATE, task)
end

Events.on(CoreEvent.C2L_GET_NPC_TASK_STATE, mark_people)
Events.on(Events.PROGRESS_CHANGED, mark_people)
