-- What was said, also while nobody looks.
local Events = require 'base.Events'
local Player = require 'login.Player'

local MOST_LINES, FORBIDDEN = 40, 1

local Chat = { lines = {} }

-- Bubbles over heads have marks of their own.
local function forBubble(words)
  return (words:gsub('%[%d+%.([^%]]+)%]', '[simple_txt|#D9B66A|%1]'):gsub('<(emoji_%a+)>', '[emoji|%1]'))
end

Events.on('m_chat_receive_chat_toc', function(saying)
  local words = WordFilter.GetStringAfterFilt(saying.content, FORBIDDEN)
  Chat.lines[#Chat.lines + 1] = { name = saying.name, words = words, isOwn = saying.from == Player.id }
  if #Chat.lines > MOST_LINES then table.remove(Chat.lines, 1) end
  -- Whoever is in the picture says it there too.
  ScenesManager.Instance:EntitySay(saying.from, forBubble(words))
  Events.send(Events.CHAT_CHANGED)
end)

return Chat
