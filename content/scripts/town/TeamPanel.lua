-- The members of the player's team.
local Crowd = require 'town.Crowd'
local Events = require 'base.Events'
local Network = require 'network.Network'
local Panel = require 'base.Panel'

local CAPTAIN = 1

local TeamPanel = Panel.class('TeamPanel', 'SecondUICanvas')

function TeamPanel:opened()
  self.rows = {}
  self:onClick('Window/BtnClose', self.close)
  self:onClick('Window/BtnQuit', function() Network.send('m_team_quit_tos', {}) end)
  self:hear(Events.CROWD_CHANGED, self.show)
  -- Only the server knows the members who fight or are on other maps.
  self:hear('m_team_refresh_info_toc', function(_, answer)
    for _, member in ipairs(answer.team_info and answer.team_info.members or {}) do
      member.fashion, member.role_name = member.fashion_style, PlainName.Of(member.role_name)
      if not self.listed[member.role_id] then self:addMember(member) end
    end
  end)
end

function TeamPanel:show()
  for _, row in ipairs(self.rows) do row:Destroy() end
  self.rows, self.listed = {}, {}
  local team = Crowd.own.team_id
  if team ~= 0 then
    Network.send('m_team_refresh_info_tos', {})
    self:addMember(Crowd.own)
    for _, role in pairs(Crowd.others) do
      if role.team_id == team then self:addMember(role) end
    end
  end
  self:find('Window/TxtEmpty').Active = team == 0
  self:find('Window/BtnQuit').Active = team ~= 0
end

function TeamPanel:addMember(role)
  local row = self:copyRow 'Window/Members/Member'
  self.rows[#self.rows + 1], self.listed[role.role_id] = row, true
  Panel.partOf(row, 'TxtName', 'Text').Text = role.role_name
  SpriteManager.Instance:SetImage(Panel.partOf(row, 'Head', 'Image'), Crowd.face(role), false)
  Panel.partOf(row, 'TxtJob', 'Text').Text = role.team_job == CAPTAIN and '队长' or '同行'
end

return TeamPanel
