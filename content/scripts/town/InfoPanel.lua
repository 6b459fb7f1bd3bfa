-- Time, battery and how fast the server answers.
local Panel = require 'base.Panel'

local InfoPanel = Panel.class('InfoPanel', 'MainUICanvas')

function InfoPanel:opened()
  self:hear(CoreEvent.C2L_PHONE_INFO, self.show)
end

function InfoPanel:show()
  local phone = PhoneInfo.Instance
  self:setText('TxtFacts', ('%s  %.0f%%  %d 毫秒'):format(phone.m_time, phone.m_battery * 100, phone.m_heartBeatInterval))
end

return InfoPanel
