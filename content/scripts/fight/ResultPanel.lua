-- How a fight ended, and what it brought.
local Fight = require 'fight.Fight'
local Overlay = require 'town.Overlay'
local Panel = require 'base.Panel'
local Things = require 'hero.Things'

-- After each defeat the panel shows the next tip.
local TIPS = { '招到跟前再闪，就打不着你。', '绝招一亮就用，别攒着。', '地上亮起红圈，闪开再往外跑。' }
local losses = 0
-- The size of the panel without awards and tips.
local LOW = Vector2(720, 304)

local ResultPanel = Panel.class('ResultPanel', 'ThirdUICanvas')

function ResultPanel:opened()
  self:onClick('Box/BtnLeave', Fight.leave)
  -- Otherwise the keys would move the hero behind the panel. The next scene lifts the lock.
  MoveManager.LockMove = true
  Overlay.show(false)
  self:keep(function() Overlay.show(true) end)
end

function ResultPanel:show(isWon, awards)
  self.outcome = isWon and '得胜' or '惜败'
  self.words = isWon and (#awards > 0 and '收获' or '赢得漂亮') or '歇一歇，再来过'
  self:describe()
  if isWon then AudioManager.Instance:PlayFightWinSound() else AudioManager.Instance:PlayFightLoseSound() end
  if isWon and #awards == 0 then self:part('Box', 'UiRect').Size = LOW end
  if not isWon then
    losses = losses + 1
    self:setText('Box/TxtTip', TIPS[(losses - 1) % #TIPS + 1])
  end
  for _, award in ipairs(awards) do
    local row = self:copyRow 'Box/Awards/Award'
    Things.paint(Panel.partOf(row, 'Icon', 'Image'), award.key)
    Panel.partOf(row, 'Text', 'Text').Text = Things.nameOf(award.key) .. (award.value > 0 and ' ×' .. award.value or '\n已有，折成经验')
  end
end

function ResultPanel:describe()
  self:setText('Box/TxtOutcome', Fight.outcome or self.outcome)
  self:setText('Box/TxtWords', Fight.words or self.words)
end

return ResultPanel
