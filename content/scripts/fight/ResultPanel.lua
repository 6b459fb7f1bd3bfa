-- How a fight ended, and what it brought.
local Fight = require 'fight.Fight'
local Panel = require 'base.Panel'
local Things = require 'hero.Things'

local ResultPanel = Panel.class('ResultPanel', 'ThirdUICanvas')

function ResultPanel:opened()
  self:onClick('Box/BtnLeave', Fight.leave)
end

function ResultPanel:show(isWon, awards)
  self:setText('Box/TxtOutcome', isWon and '得胜' or '惜败')
  self:setText('Box/TxtWords', isWon and (#awards > 0 and '收获' or '赢得漂亮') or '歇一歇，再来过')
  for _, award in ipairs(awards) do
    local row = self:copyRow 'Box/Awards/Award'
    Things.paint(Panel.partOf(row, 'Icon', 'Image'), award.key)
    Panel.partOf(row, 'Text', 'Text').Text = ('%s ×%d'):format(Things.nameOf(award.key), award.value)
  end
end

return ResultPanel
