-- A talk with a townsperson.
local Figure = require 'base.Figure'
local Overlay = require 'town.Overlay'
local Panel = require 'base.Panel'
local People = require 'town.People'

-- Screen units for one unit of the speaker. Every speaker is drawn as tall as a person, and no wider than the box hides.
local UNITS, TALL, WIDE = 250, 170, 120

local TalkPanel = Panel.class('TalkPanel', 'FirstUICanvas')

function TalkPanel:opened()
  self.answers, self.lift = {}, 0
  self:onClick('Box/BtnClose', self.close)
  self:closeOnLeaving()
  Overlay.show(false)
  self:keep(function()
    Overlay.show(true)
    AudioManager.Instance:StopVoice()
  end)
end

function TalkPanel:show(id)
  local words, answers, isDown = People.talk(id)
  if not words then return self:close() end
  self:setText('Box/TxtName', SceneLocalEntityManager.Instance:GetNpcName(id))
  local voice = SceneLocalEntityManager.Instance:GetConfig(id).Voice
  if voice > 0 then AudioManager.Instance:PlayVoice(voice) end
  self:setText('Box/TxtWords', words)
  self:find 'Speaker'.Active = not isDown
  if not isDown then self:showSpeaker(SceneLocalEntityManager.Instance:GetCharId(id)) end
  for _, row in ipairs(self.answers) do row:Destroy() end
  self.answers = {}
  for i, answer in ipairs(answers) do self:addAnswer(answer, i == 1) end
  -- The way may end on the far side of the person.
  local hero, person = EntityManager.Instance.EntityRole, ScenesManager.Instance:GetNpcEntityByConfigId(id)
  if hero and person then hero:RotateByEntity(person, 0) end
end

function TalkPanel:showSpeaker(kind)
  Figure.show(self, 'Speaker', Figure.lookOf(kind), UNITS)
  local body = ScenesManager.GetConfigChar(kind).BodySize
  local size = math.min(TALL / body[2], WIDE / body[1])
  local stand = self:find 'Speaker/Stage/Stand'
  stand.LocalScale = Vector3(size, size, size)
  -- All look over the box from the same height.
  local lift = (TALL - body[2] * size) / 100
  stand.LocalPosition = stand.LocalPosition + Vector3(0, lift - self.lift, 0)
  self.lift = lift
end

-- The first answer leads on, and looks different.
function TalkPanel:addAnswer(answer, isFirst)
  local row = self:copyRow(isFirst and 'Answers/BtnAnswer' or 'Answers/BtnOther')
  self.answers[#self.answers + 1] = row
  Panel.partOf(row, 'Text', 'Text').Text = answer.text
  self:onPress(UtilsForUI.GetComponent(row, 'Button'), function()
    self:close()
    if answer.act then answer.act() end
  end)
end

return TalkPanel
