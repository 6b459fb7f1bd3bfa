-- The way out of a fight.
local Fight = require 'fight.Fight'
local Panel = require 'base.Panel'

local PausePanel = Panel.class('PausePanel', 'ThirdUICanvas')

function PausePanel:opened()
  Fight.pauseFor(self)
  self:onClick('Box/BtnGoOn', self.close)
  self:onClick('Box/BtnLeave', function()
    self:close()
    Fight.leave()
  end)
end

return PausePanel
