-- What a story fight is about.
local Fight = require 'fight.Fight'
local Panel = require 'base.Panel'

local NewcomerPanel = Panel.class('NewcomerPanel', 'ThirdUICanvas')

function NewcomerPanel:opened()
  Fight.pauseFor(self)
  self:setText('Box/TxtTitle', '往事')
  self:setText('Box/TxtWords', '那年灯会，青锋与流火为一盏荷花灯动了手。\n点击技能出招，按住左下角的圆盘移动。')
  self:onClick('Box/BtnBegin', self.close)
end

return NewcomerPanel
