-- Collects what is said, also while the chat panel is closed.
local Events = require 'base.Events'
local Player = require 'login.Player'
local Toasts = require 'common.Toasts'

local MOST_LINES, FORBIDDEN, WHISPER = 40, 1, 4

local Chat = { lines = {} }

-- What the core calls the pieces of a text.
Chat.PLAIN, Chat.LINK, Chat.EMOJI = 1, 2, 3

-- The words for emojis, where no picture can stand.
Chat.emojis = { ['<emoji_smile>'] = '[微笑]', ['<emoji_laugh>'] = '[大笑]', ['<emoji_cry>'] = '[流泪]', ['<emoji_angry>'] = '[生气]' }

local function name_of_link(piece)
  local _, _, name = LuiHelper.GetHydraLinkData(piece)
  return name
end

-- Speech bubbles write links and emojis in another way, and leave out all other words in square brackets.
local inBubble = {
  [Chat.PLAIN] = function(piece) return (piece:gsub('%[', '［'):gsub('%]', '］')) end,
  [Chat.LINK] = function(piece) return ('[simple_txt|#D9B66A|%s]'):format(name_of_link(piece)) end,
  [Chat.EMOJI] = function(piece) return ('[emoji|%s]'):format(LuiHelper.GetEmojiName(piece)) end,
}
-- Toasts show plain text, in which `<` would begin a tag.
local inToast = {
  [Chat.PLAIN] = function(piece) return (piece:gsub('<', '＜')) end,
  [Chat.LINK] = function(piece) return '[' .. name_of_link(piece) .. ']' end,
  [Chat.EMOJI] = function(piece) return Chat.emojis[piece] or '' end,
}

local function rewrite(words, rules)
  local pieces = {}
  for i, piece in ipairs(LuiHelper.AnalyizeContent(words)) do pieces[i] = rules[LuiHelper.GetType(piece)](piece) end
  return table.concat(pieces)
end

Events.on('m_chat_receive_chat_toc', function(saying)
  -- The panel's field takes no line breaks. Other clients could send them, and they would cover the picture.
  local name, words = PlainName.Of(saying.name), WordFilter.GetStringAfterFilt(saying.content:gsub('%c', ' '), FORBIDDEN)
  Chat.lines[#Chat.lines + 1] = { name = name, words = words, isOwn = saying.from == Player.id }
  if #Chat.lines > MOST_LINES then table.remove(Chat.lines, 1) end
  -- A speaker on the same map shows the words in a speech bubble too.
  ScenesManager.Instance:EntitySay(saying.from, rewrite(words, inBubble))
  -- The speaker of a whisper may stand out of sight.
  if saying.channel == WHISPER and saying.from ~= Player.id then
    Toasts.show(name .. '对你说：' .. rewrite(words, inToast), true)
  end
  Events.send(Events.CHAT_CHANGED)
end)

-- The next player must not read the whispers to this one.
Events.on(CoreEvent.LOGIN_RESET_LOGIN, function() Chat.lines = {} end)

return Chat
