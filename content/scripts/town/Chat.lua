-- Collects what is said, also while the chat panel is closed.
local Events = require 'base.Events'
local Player = require 'login.Player'

local MOST_LINES, FORBIDDEN, WHISPER = 40, 1, 4
-- What the core calls the pieces of a text.
local LINK, EMOJI = 2, 3

local Chat = { lines = {} }

-- Speech bubbles write links and emojis in another way, and leave out all other words in square brackets.
local function forBubble(words)
  local pieces = {}
  for i, piece in ipairs(LuiHelper.AnalyizeContent(words)) do
    local kind = LuiHelper.GetType(piece)
    if kind == LINK then
      local _, _, name = LuiHelper.GetHydraLinkData(piece)
      pieces[i] = ('[simple_txt|#D9B66A|%s]'):format(name)
    elseif kind == EMOJI then
      pieces[i] = ('[emoji|%s]'):format(LuiHelper.GetEmojiName(piece))
    else
      pieces[i] = piece:gsub('%[', '［'):gsub('%]', '］')
    end
  end
  return table.concat(pieces)
end

Events.on('m_chat_receive_chat_toc', function(saying)
  local words = WordFilter.GetStringAfterFilt(saying.content, FORBIDDEN)
  Chat.lines[#Chat.lines + 1] = { name = saying.name, words = words, isOwn = saying.from == Player.id }
  if #Chat.lines > MOST_LINES then table.remove(Chat.lines, 1) end
  -- A speaker on the same map shows the words in a speech bubble too.
  ScenesManager.Instance:EntitySay(saying.from, forBubble(words))
  -- The speaker of a whisper may stand out of sight.
  if saying.channel == WHISPER and saying.from ~= Player.id then
    Events.send(CoreEvent.LUA_SHOW_QUICK_TIPS, PlainName.Of(saying.name) .. '对你说：' .. words:gsub('<', '＜'))
  end
  Events.send(Events.CHAT_CHANGED)
end)

return Chat
