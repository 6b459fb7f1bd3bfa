-- What a story fight is about. The fight stands still until this closes.
local Panel = require 'base.Panel'

local NewcomerPanel = Panel.class('NewcomerPanel', 'ThirdUICanvas')

function NewcomerPanel:opened()
  local scenes = ScenesManager.Instance
  scenes:Pause()
  scenes.isScenePause = true
  self:keep(function()
    scenes.isScenePause = false
    scenes:Continue()
  end)
  self:setText('Box/TxtTitle', '往事')
  self:setText('Box/TxtWords', '那年灯会，青锋与流火为一盏荷花灯动了手。\n点击技能出招，按住左下角的圆盘移动。')
  self:onClick('Box/BtnBegin', self.close)
end

return NewcomerPanel
