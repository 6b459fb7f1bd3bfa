-- The members of the player's team.
local Crowd = require 'town.Crowd'
local Events = require 'base.Events'
local Network = require 'network.Network'
local Panel = require 'base.Panel'
local Player = require 'login.Player'
local Stories = require 'town.Stories'
local Toasts = require 'common.Toasts'

local CAPTAIN = 1
-- The captain's buttons on a member's row, and what they ask of the server.
local ORDERS = { BtnLead = 'm_team_set_leader_tos', BtnKick = 'm_team_kick_member_tos' }

local TeamPanel = Panel.class('TeamPanel', 'SecondUICanvas')

function TeamPanel:opened()
  -- By the members' ids.
  self.rows = {}
  self:onClick('Window/BtnClose', self.close)
  self:onClick('Window/BtnQuit', function() Network.send('m_team_quit_tos') end)
  self:hear('m_map_update_role_toc', function(_, update)
    if self.rows[update.role_id] or update.role.team_id == Crowd.own.team_id then self:show() end
  end)
  -- Only the server knows the members who fight or are on other maps.
  self:hear('m_team_refresh_info_toc', function(_, answer)
    local members = {}
    for _, member in ipairs(answer.team_info and answer.team_info.members or {}) do
      members[member.role_id] = true
      member.fashion, member.role_name = member.fashion_style, PlainName.Of(member.role_name)
      self:showMember(self:isNear(member.role_id) and Crowd.find(member.role_id) or member)
    end
    self:removeUnless(function(id) return members[id] end)
  end)
end

function TeamPanel:isNear(id)
  local role = Crowd.find(id)
  return role and role.team_id == Crowd.own.team_id
end

-- The rows of members who stay are kept, so that a tap at this moment still counts.
function TeamPanel:show()
  local team = Crowd.own.team_id
  self:removeUnless(function(id) return team ~= 0 and (self:isNear(id) or not Crowd.find(id)) end)
  if team ~= 0 then
    Network.send('m_team_refresh_info_tos')
    self:showMember(Crowd.own)
    for _, role in pairs(Crowd.others) do
      if role.team_id == team then self:showMember(role) end
    end
  end
  self:find('Window/TxtEmpty').Active = team == 0
  self:find('Window/BtnQuit').Active = team ~= 0
end

function TeamPanel:removeUnless(stays)
  for id, row in pairs(self.rows) do
    if not stays(id) then
      row:Destroy()
      self.rows[id] = nil
    end
  end
end

function TeamPanel:showMember(role)
  local row = self.rows[role.role_id] or self:addRow(role.role_id)
  Panel.partOf(row, 'TxtName', 'Text').Text = role.role_name
  SpriteManager.Instance:SetImage(Panel.partOf(row, 'Head', 'Image'), Crowd.face(role), false)
  Panel.partOf(row, 'TxtJob', 'Text').Text = role.team_job == CAPTAIN and '队长' or '同行'
  for button in pairs(ORDERS) do
    row:Find(button).Active = Crowd.own.team_job == CAPTAIN and role.role_id ~= Player.id
  end
end

function TeamPanel:addRow(id)
  local row = self:copyRow 'Window/Members/Member'
  self.rows[id] = row
  for button, message in pairs(ORDERS) do
    self:onPress(Panel.partOf(row, button, 'Button'), function() Network.send(message, { member_id = id }) end, true)
  end
  return row
end

-- Members on other maps are not in the crowd.
local function name_of(id)
  local role = Crowd.find(id)
  return role and role.role_name or '一位队友'
end

Events.on('m_team_quit_toc', function(quit)
  if quit.member_id ~= Player.id then Toasts.show(name_of(quit.member_id) .. '离开了队伍') end
end)

Events.on('m_team_kick_member_toc', function() Toasts.show '队长请你离开了队伍' end)

Events.on('m_team_set_leader_toc', function(change)
  Toasts.show((change.member_id == Player.id and '你' or name_of(change.member_id)) .. '当上了队长')
end)

-- The captain has gone to another place, and this player follows as soon as nothing else keeps the screen.
local call = TimerForLua()

local function follow()
  if not ScenesManager.Instance.IsInCity or Stories.isTelling then return end
  call:StopTimer()
  Network.send('m_team_handle_call_back_tos', { is_agree = true })
end

Events.on('m_team_call_back_notice_toc', function()
  call:BeginTimerBeat(1, follow)
  follow()
end)

return TeamPanel
