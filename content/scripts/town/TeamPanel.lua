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
end

function TeamPanel:show()
  for _, row in ipairs(self.rows) do row:Destroy() end
  self.rows = {}
  local team = Crowd.own.team_id
  if team ~= 0 then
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
  self.rows[#self.rows + 1] = row
  Panel.partOf(row, 'TxtName', 'Text').Text = role.role_name
  SpriteManager.Instance:SetImage(Panel.partOf(row, 'Head', 'Image'), Crowd.face(role), false)
  Panel.partOf(row, 'TxtJob', 'Text').Text = role.team_job == CAPTAIN and '队长' or '同行'
end

return TeamPanel
