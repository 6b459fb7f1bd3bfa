-- What was said, also while nobody looks.
local Events = require 'base.Events'
local Player = require 'login.Player'

local MOST_LINES = 40

local Chat = { lines = {} }

Events.on('m_chat_receive_chat_toc', function(words)
  local color = words.from == Player.id and '#3FA384' or '#D9B66A'
  Chat.lines[#Chat.lines + 1] = ('<color=%s>%s</color>　%s'):format(color, words.name, words.content)
  if #Chat.lines > MOST_LINES then table.remove(Chat.lines, 1) end
  -- Whoever is in the picture says it there too.
  ScenesManager.Instance:EntitySay(words.from, words.content)
  Events.send(Events.CHAT_CHANGED)
end)

return Chat
