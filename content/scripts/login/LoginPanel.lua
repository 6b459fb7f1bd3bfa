-- Who plays, and where.
local Memory = require 'login.Memory'
local Panel = require 'base.Panel'
local Panels = require 'base.Panels'
local PanelIds = require 'base.PanelIds'
local Servers = require 'login.Servers'
local Session = require 'login.Session'
local Toasts = require 'common.Toasts'

local LoginPanel = Panel.class 'LoginPanel'

function LoginPanel:opened()
  self.account = self:part('InputAccount', 'UiInputField')
  self:showAccount()
  self:hear('C2L_SDK_LOGIN_SUCCESS', self.showAccount)
  self:setText('TxtVersion', '版本 ' .. VersionManager.curVersion:ToString())
  self:onClick('BtnServer', function() Panels.show(PanelIds.SERVERLIST_PANEL) end)
  self:onClick('BtnNotice', function() UpdateWorkPanel2.Open(true) end)
  self:onClick('BtnEnter', self.enter)
  self:hear('SERVER_CHOSEN', self.showServer)
  self:showServer()
end

-- Players of a channel bring their account along, and get no servers without it.
function LoginPanel:showAccount()
  local isTyped = not SDK.loginPlatform
  self.account.Text = isTyped and Memory.get 'account' or SDK.isLogin and SDK.Instance.channelUid or ''
  self.account.IsReadOnly = not isTyped
  if not Servers.chosen then ServerListManager.Instance:StartDownloadServerlist() end
end

function LoginPanel:showServer()
  self:setText('BtnServer/TxtServer', Servers.chosen and Servers.chosen.server_name or '正在寻找服务器……')
end

function LoginPanel:enter()
  if SDK.loginPlatform and not SDK.isLogin then return SDKHandler.Instance:LoginSDK 'login' end
  local account = UtilsForUI.TrimString(self.account.Text)
  if account == '' then return Toasts.show '请先写下你的账号' end
  if not Servers.chosen then return Toasts.show '服务器还没有找到，请稍等' end
  if not SDK.loginPlatform then Memory.set('account', account) end
  Session.start(account)
end

return LoginPanel
