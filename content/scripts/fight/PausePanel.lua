-- A fight stands still until the player goes on. Chapters run on real time, so the scene is paused beside the clock.
local Fight = require 'fight.Fight'
local Panel = require 'base.Panel'

local PausePanel = Panel.class('PausePanel', 'ThirdUICanvas')

function PausePanel:opened()
  local scenes = ScenesManager.Instance
  scenes:Pause()
  scenes.isScenePause = true
  self:keep(function()
    scenes.isScenePause = false
    scenes:Continue()
  end)
  self:onClick('Box/BtnGoOn', self.close)
  self:onClick('Box/BtnLeave', function()
    self:close()
    Fight.leave()
  end)
end

return PausePanel
