-- What was said, also while nobody looks.
local Events = require 'base.Events'
local Player = require 'login.Player'

local MOST_LINES, FORBIDDEN = 40, 1

local Chat = { lines = {} }

Events.on('m_chat_receive_chat_toc', function(saying)
  local words = WordFilter.GetStringAfterFilt(saying.content, FORBIDDEN)
  Chat.lines[#Chat.lines + 1] = { name = saying.name, words = words, isOwn = saying.from == Player.id }
  if #Chat.lines > MOST_LINES then table.remove(Chat.lines, 1) end
  -- Whoever is in the picture says it there too.
  ScenesManager.Instance:EntitySay(saying.from, words)
  Events.send(Events.CHAT_CHANGED)
end)

return Chat
