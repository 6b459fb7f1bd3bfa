-- Who of the town has something to ask.
local Events = require 'base.Events'
local Progress = require 'base.Progress'

local MAYOR = 1
local HAS_TASK, IS_CONTENT = 2, 3

local function mark_people()
  local task = NpcTaskParam()
  task.npcId, task.taskState = MAYOR, Progress.has 'FIRST_VICTORY' and IS_CONTENT or HAS_TASK
  CoreDispatcher.Dispatch(CoreEvent.NPC_TASK_STATE, task)
end

Events.on(CoreEvent.C2L_GET_NPC_TASK_STATE, mark_people)
Events.on(Events.PROGRESS_CHANGED, mark_people)
