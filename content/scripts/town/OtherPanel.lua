-- Another player, or one of the townsfolk, who was clicked.
local Crowd = require 'town.Crowd'
local Fight = require 'fight.Fight'
local Network = require 'network.Network'
local Panel = require 'base.Panel'
local Zones = require 'town.Zones'

local WHISPER, SPARRING = 4, 2002

local OtherPanel = Panel.class('OtherPanel', 'FirstUICanvas')

function OtherPanel:opened()
  self:onClick('Box/BtnClose', self.close)
  self:onClick('Box/BtnInvite', function()
    if Zones.isRival(self.role) then
      Fight.enter(Fight.DUEL, SPARRING, tonumber(self.role.role_id))
    else
      Network.send('m_team_invite_join_tos', { player_id = self.role.role_id })
    end
    self:close()
  end)
  self:onClick('Box/BtnGreet', function()
    Network.send('m_chat_send_chat_tos', { channel = WHISPER, to = self.role.role_id, content = '你好！' })
    self:close()
  end)
  self:closeOnLeaving()
  self:hear('m_map_role_quit_toc', function(_, quit)
    if quit.role_id == self.role.role_id then self:close() end
  end)
end

function OtherPanel:show(id)
  self.role = Crowd.find(tostring(id))
  if not self.role then return self:close() end
  SpriteManager.Instance:SetImage(self:part('Box/Head', 'Image'), Crowd.face(self.role), false)
  -- Townsfolk have no level.
  local level = self.role.level > 0 and ('  %d级'):format(self.role.level) or ''
  self:setText('Box/TxtName', self.role.role_name .. level)
  if Zones.isRival(self.role) then self:setText('Box/BtnInvite/Text', '过招') end
  local isHostile = self.role.guild_id ~= '0' and self.role.guild_id ~= Crowd.own.guild_id
  self:find('Box/BtnInvite').Active = Zones.isRival(self.role) or not isHostile and not Zones.isCompanion(self.role)
end

return OtherPanel
