-- What is said in the town, and a line to join in.
local Chat = require 'town.Chat'
local Events = require 'base.Events'
local Network = require 'network.Network'
local Panel = require 'base.Panel'

local PLACE = 2

local ChatPanel = Panel.class('ChatPanel', 'FirstUICanvas')

-- In a fight the buttons make room for the talk.
local OPEN, CLOSED = 1, 2

function ChatPanel:opened()
  CoreDispatcher.Dispatch(CoreEvent.MAIN_VIEW_CHAT, OPEN)
  self:keep(function() CoreDispatcher.Dispatch(CoreEvent.MAIN_VIEW_CHAT, CLOSED) end)
  self.words = self:part('Window/InputWords', 'UiInputField')
  self:onClick('Window/BtnClose', self.close)
  self:onClick('Window/BtnSay', self.say)
  self:hear(Events.CHAT_CHANGED, self.show)
end

function ChatPanel:show()
  self:setText('Window/TxtLog', table.concat(Chat.lines, '\n'))
end

function ChatPanel:say()
  local words = UtilsForUI.TrimString(self.words.Text)
  if words == '' then return end
  Network.send('m_chat_send_chat_tos', { channel = PLACE, content = words })
  self.words.Text = ''
end

return ChatPanel
