-- Time, battery and how fast the server answers; in a fight also the button for the chat.
local Panel = require 'base.Panel'
local Panels = require 'base.Panels'
local PanelIds = require 'base.PanelIds'

local InfoPanel = Panel.class('InfoPanel', 'MainUICanvas')

function InfoPanel:opened()
  self:onClick('BtnChat', function() Panels.show(PanelIds.CHAT_MAIN) end)
  self:hear(CoreEvent.FIGHT_GO, function() self:find('BtnChat').Active = true end)
  self:hear(CoreEvent.FIGHT_EXIT, function() self:find('BtnChat').Active = false end)
  self:hear(CoreEvent.C2L_PHONE_INFO, self.show)
  self:hear(CoreEvent.C2L_WIFI_INFO, self.show)
end

function InfoPanel:show()
  local phone = PhoneInfo.Instance
  self:setText('TxtFacts', ('%s  %.0f%%  %d 毫秒'):format(phone.m_time, phone.m_battery * 100, phone.m_heartBeatInterval))
end

return InfoPanel
