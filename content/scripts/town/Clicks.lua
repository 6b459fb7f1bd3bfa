-- What happens when the hero has reached a clicked person or thing.
local Events = require 'base.Events'
local Network = require 'network.Network'
local Panels = require 'base.Panels'
local PanelIds = require 'base.PanelIds'
local Things = require 'hero.Things'
local Toasts = require 'common.Toasts'

-- A gathered thing is gone for as long as the server lets it rest.
local REST_SECONDS = 20
local GATHER_SECONDS, STEPS = 1.5, 15

Events.on(CoreEvent.C2L_CLICK_NPC, function(id) Panels.show(PanelIds.NPC_DIALOG, id) end)

-- The core removes its mark from the ground when scripts send this event: on a new path, and at the end of the old one.
local function take_mark() CoreDispatcher.Dispatch(CoreEvent.ENTITY_ROLE_START_PATH) end

Events.on(CoreEvent.ENTITY_ROLE_START_PATH, take_mark)
Events.on(CoreEvent.ENTITY_ROLE_END_PATH, take_mark)

local gathered, isGathering = nil, false

-- Gathering takes a moment, which a bar over the thing shows. More clicks don't shorten it.
Events.on(CoreEvent.C2L_CLICK_COLLECT, function(id)
  if isGathering then return end
  local done, work = 0, TimerForLua()
  gathered, isGathering = id, true
  work:BeginTimerBeat(GATHER_SECONDS / STEPS, function()
    done = done + 1
    ScenesManager.Instance:ShowSlider(id, done / STEPS, '添灯油')
    if done < STEPS then return end
    work:StopTimer()
    isGathering = false
    ScenesManager.Instance:HideSlider(id)
    -- The thing is gone if it was clicked once more while the server's answer was on its way.
    if ScenesManager.Instance:GetNpcEntityByConfigId(id) then Network.send('m_play_collect_thing_tos', { thing_id = id }) end
  end)
end)

-- The server names the goods in the next message.
local isGiven = false

Events.on('m_common_award_notify_toc', function(message)
  if not isGiven then return end
  isGiven = false
  AudioManager.Instance:PlayGetAwardSound()
  for _, award in ipairs(message.awards) do
    local words = award.value > 0 and '得到%s ×%d' or '%s已经有了，折成经验'
    Toasts.show(words:format(Things.nameOf(award.key), award.value))
  end
end)

Events.on('m_play_collect_thing_toc', function(answer)
  isGiven = answer.num > 0
  -- People who give something, and stay, answer for themselves.
  if answer.thing_id ~= gathered then return end
  -- The hero has gone too far away, or the thing still rests.
  if not isGiven then return Toasts.show '灯油没有添上' end
  local things = SceneLocalEntityManager.Instance
  things:RemoveEntity(answer.thing_id)
  TweenTools.CreateSequence():AppendPause(REST_SECONDS):AppendCall(function() things:AddEntity(answer.thing_id) end)
end)
