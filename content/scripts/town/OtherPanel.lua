-- Another player, or one of the townsfolk, who was clicked; also a player who invites this one into a team.
local Crowd = require 'town.Crowd'
local Events = require 'base.Events'
local Fight = require 'fight.Fight'
local Network = require 'network.Network'
local Panel = require 'base.Panel'
local Panels = require 'base.Panels'
local PanelIds = require 'base.PanelIds'
local Toasts = require 'common.Toasts'
local Zones = require 'town.Zones'

local WHISPER = 4
-- The card hangs below the screen's upper edge. In a fight it would hide the enemies there, and stands near the lower edge.
local BELOW_EDGE, IN_FIGHT = 112, 248

local OtherPanel = Panel.class('OtherPanel', 'FirstUICanvas')

-- The teams to which players have invited this one, by the player's id.
local invitations = {}

local function answer(id, isAgreed)
  Network.send('m_team_handle_invite_tos', { team_id = invitations[id], inviter_id = id, is_agree = isAgreed })
  invitations[id] = nil
end

function OtherPanel:place()
  local isFight = ScenesManager.Instance.currSceneType == SceneType.Fight
  self:part('Box', 'UiRect').AnchoredPosition = Vector2(0, isFight and IN_FIGHT - Screen.Height or -BELOW_EDGE)
end

function OtherPanel:opened()
  self:onClick('Box/BtnClose', self.close)
  self:onClick('Box/BtnInvite', function()
    if self.isInvited then
      answer(self.role.role_id, true)
    elseif Zones.isRival(self.role) then
      Fight.enter(Fight.DUEL, Fight.YARD, tonumber(self.role.role_id))
    else
      Network.send('m_team_invite_join_tos', { player_id = self.role.role_id })
    end
    self:close()
  end)
  self:onClick('Box/BtnGreet', function()
    if self.isInvited then
      answer(self.role.role_id, false)
    else
      Network.send('m_chat_send_chat_tos', { channel = WHISPER, to = self.role.role_id, content = '你好！' })
    end
    self:close()
  end)
  self:place()
  self:hear(CoreEvent.SCENE_ENTER_SCENE, self.place)
  -- The role may reach a new level, join the player's team or leave it.
  self:hear(Events.CROWD_CHANGED, function()
    self.role = Crowd.find(self.role.role_id) or self.role
    self:describe()
  end)
  -- Its buttons may still answer an invitation that means nothing any more. The card of a player who is to be invited next stays:
  -- a captain's team is founded only after the first invitation.
  self:hear('m_team_notice_new_team_toc', function() if self.isInvited then self:close() end end)
  -- An invitation holds also while its sender fights or travels.
  self:hear('m_map_role_quit_toc', function(_, quit)
    if quit.role_id == self.role.role_id and not self.isInvited then self:close() end
  end)
end

function OtherPanel:show(id)
  self.role = Crowd.find(tostring(id))
  if not self.role then return self:close() end
  self.isInvited = invitations[self.role.role_id] ~= nil
  -- An invitation can be answered on the way, in another place and in a fight.
  if not self.isInvited then self:closeOnLeaving() end
  self:describe()
end

function OtherPanel:describe()
  SpriteManager.Instance:SetImage(self:part('Box/Head', 'Image'), Crowd.face(self.role), false)
  -- Townsfolk have no level.
  local level = self.role.level > 0 and ('  %d级'):format(self.role.level) or ''
  self:setText('Box/TxtName', self.role.role_name .. level)
  self:setText('Box/BtnInvite/Text', self.isInvited and '答应入队' or Zones.isRival(self.role) and '过招' or '邀请入队')
  self:setText('Box/BtnGreet/Text', self.isInvited and '谢绝' or '打招呼')
  local isHostile = self.role.guild_id ~= '0' and self.role.guild_id ~= Crowd.own.guild_id
  self:find('Box/BtnInvite').Active = self.isInvited or Zones.isRival(self.role)
    or not isHostile and not Zones.isCompanion(self.role)
end

Events.on('m_team_invite_notice_toc', function(notice)
  local inviter = notice.invite_info
  invitations[inviter.inviter_id] = notice.team_id
  Panels.close(PanelIds.MAIN_ROLE_OTHER_HEAD)
  Panels.show(PanelIds.MAIN_ROLE_OTHER_HEAD, inviter.inviter_id)
  -- Only now, since the toast makes room for the card.
  Toasts.show(PlainName.Of(inviter.inviter_name) .. '邀请你入队')
end)

-- The invitations into other teams mean nothing any more, nor do any to the next player.
for _, event in ipairs { 'm_team_notice_new_team_toc', CoreEvent.LOGIN_RESET_LOGIN } do
  Events.on(event, function() invitations = {} end)
end

-- An invitation ends when its sender leaves the team or the game. Without an answer, a last member would wait there alone.
Events.on('m_map_update_role_toc', function(update)
  local team = invitations[update.role_id]
  if not team or update.role.team_id == team then return end
  answer(update.role_id, false)
  local card = Panels.find(PanelIds.MAIN_ROLE_OTHER_HEAD)
  if card and card.role.role_id == update.role_id then card:close() end
end)

Events.on('m_team_invite_join_toc', function(answer)
  if answer.succ then Toasts.show '邀请送到了' end
end)

Events.on('m_team_invite_result_toc', function(result)
  Toasts.show(PlainName.Of(result.player_name) .. (result.is_agree and '答应入队' or '谢绝了邀请'))
end)

return OtherPanel
