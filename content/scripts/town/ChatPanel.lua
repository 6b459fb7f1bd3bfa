-- What is said in the town, and a line to join in.
local Bag = require 'hero.Bag'
local Chat = require 'town.Chat'
local Events = require 'base.Events'
local Network = require 'network.Network'
local Panel = require 'base.Panel'
local Things = require 'hero.Things'
local Toasts = require 'common.Toasts'

local PLACE = 2

local ChatPanel = Panel.class('ChatPanel', 'FirstUICanvas')

-- In a fight the skill buttons make room for the chat.
local OPEN, CLOSED = 1, 2

local FACES = { BtnSmile = '[微笑]', BtnLaugh = '[大笑]', BtnCry = '[流泪]', BtnAngry = '[生气]' }
-- What players see while they write, and the code that is sent for it. `BtnShow` adds the hero's weapon.
local codes = {}
for code, face in pairs(Chat.emojis) do codes[face] = code end
local SIZE, FACE_SIZE = 20, 28
-- A log that is scrolled back by less than this share of its length counts as being at its end.
local NEAR = 0.02
-- The log grows while the player reads earlier lines, and every new line takes longer. At this height it returns to its end.
local LONGEST = 12000
local WORDS, LINK = Color(0.96, 0.93, 0.87, 1), Color(0.85, 0.71, 0.42, 1)

local function take_room() CoreDispatcher.Dispatch(CoreEvent.MAIN_VIEW_CHAT, OPEN) end

function ChatPanel:opened()
  take_room()
  -- A fight that begins now has new buttons.
  self:hear(CoreEvent.SCENE_ENTER_SCENE, take_room)
  self:keep(function() CoreDispatcher.Dispatch(CoreEvent.MAIN_VIEW_CHAT, CLOSED) end)
  self.words, self.rows = self:field 'Window/InputWords', {}
  self:onClick('Window/BtnClose', self.close)
  self:onClick('Window/BtnSay', self.say)
  self.words.Submitted = function() self:say() end
  for button, face in pairs(FACES) do
    self:onClick('Window/Faces/' .. button, function() self:add(face) end)
  end
  self:onClick('Window/Faces/BtnShow', function()
    local weapon = Bag.findWorn()
    if not Things.isWeapon(weapon) then return Toasts.show '先佩上一件赢来的兵器' end
    local name = Things.nameOf(weapon)
    codes['[' .. name .. ']'] = ('[%d.%s]'):format(weapon, name)
    self:add('[' .. name .. ']')
  end)
  self:hear(Events.CHAT_CHANGED, self.show)
  -- A text that the server refuses returns to the field, to be shortened.
  self:hear('m_chat_send_chat_toc', function(_, answer)
    if not answer.succ and self.words.Text == '' then self.words.Text = self.said end
  end)
end

-- The player goes on writing behind it.
function ChatPanel:add(word)
  self.words.Text = self.words.Text .. word
  self.words:BeginEditing()
end

-- Whether the player has scrolled back to earlier lines.
function ChatPanel:isReading()
  local log = self:part('Window/Log', 'UiScrollView')
  local height = log.Content.Height
  return height > log.Window.Height and height < LONGEST and log.Position.y > NEAR
end

-- A line that stays keeps its row, and with it a tap on one of its links.
function ChatPanel:show()
  local last = Chat.lines[#Chat.lines]
  local stays = self:isReading() and not (last and last.isOwn)
  local rows = {}
  for _, line in ipairs(Chat.lines) do rows[line] = self.rows[line] or self:addSaying(line) end
  for line, row in pairs(self.rows) do
    -- Without the oldest lines, those that the player reads would move.
    if stays then rows[line] = row
    elseif not rows[line] then row:Destroy() end
  end
  self.rows = rows
  if stays then return end
  local log = self:part('Window/Log', 'UiScrollView')
  -- The end of the log is known only once the new line is laid out.
  UtilsForUI.ScrollRebuild(log)
  log.Position = Vector2(0, 0)
end

function ChatPanel:addSaying(line)
  local row = self:copyRow 'Window/Log/Content/Line'
  local text = UtilsForUI.GetComponent(row, 'LRichText')
  text:insertText(line.name .. '　', line.isOwn and Color(0.25, 0.64, 0.52, 1) or LINK, SIZE, '')
  for _, piece in ipairs(LuiHelper.AnalyizeContent(line.words)) do
    local kind = LuiHelper.GetType(piece)
    if kind == Chat.EMOJI then
      text:insertImage(LuiHelper.GetEmojiName(piece), FACE_SIZE, FACE_SIZE, WORDS, false, '')
    elseif kind == Chat.LINK then
      local _, id, name = LuiHelper.GetHydraLinkData(piece)
      text:insertHyperLink('[' .. name .. ']', LINK, SIZE, tostring(id))
    else
      text:insertText(piece, WORDS, SIZE, '')
    end
  end
  text:reloadData()
  UIEventHandler.AddLRichTextClickListener(text, function(thing) Toasts.show(Things.wordsOf(tonumber(thing))) end)
  return row
end

function ChatPanel:say()
  local words = UtilsForUI.TrimString(self.words.Text)
  if words == '' then return end
  Network.send('m_chat_send_chat_tos', { channel = PLACE, content = (words:gsub('%b[]', codes)) })
  self.said, self.words.Text = words, ''
end

return ChatPanel
