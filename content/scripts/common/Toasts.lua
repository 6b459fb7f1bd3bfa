-- Short messages that rise and fade. Each waits until the one before has made room.
local Events = require 'base.Events'
local Panels = require 'base.Panels'
local PanelIds = require 'base.PanelIds'

local RISE, SECONDS, GAP = 96, 2.4, 1.5
-- Seconds between two looks whether toasts can be seen again.
local LOOK = 0.2
-- Rising toasts would cover titles and buttons. Over a window or another player's card they stand above it, and at the login,
-- which has its titles at the top, low in the picture: one at a time.
local ABOVE_WINDOWS, AT_LOGIN = 343, -223
-- The card hangs from the screen's upper edge, so that much room is left above it on every screen.
local ABOVE_CARD = 32
-- In a fight toasts fly lower, between the hero and the bars at the top.
local LOWER = 112
local IN_QUINT = 14
-- A message of several lines, such as a whisper, has a larger back.
local ONE_LINE, MARGIN, WIDE = 56, 24, 720

local pattern
-- The toasts in sight, by their numbers.
local flying, count = {}, 0

local function find_pattern()
  if pattern then return pattern end
  LuaExtendLib.DownLoadPanel('ToastPanel', function(template)
    pattern = UtilsForUI.AddPanel(ViewTree.QuickTipsCanvas, template:Copy(nil)):Find('QuickTips')
  end)
  return pattern
end

-- Where a toast of that height appears, and whether it stands there instead of rising.
local function place_for(height)
  local place = UtilsForUI.GetComponent(pattern, 'UiRect').AnchoredPosition
  -- The upper edge of a tall one stays on the screen.
  local lower = math.max(height - ONE_LINE, 0) / 2
  if Panels.hasWindow() then return Vector2(place.x, ABOVE_WINDOWS - lower), true end
  local scene = ScenesManager.Instance.currSceneType
  if scene ~= SceneType.Fight and Panels.find(PanelIds.MAIN_ROLE_OTHER_HEAD) then
    return Vector2(place.x, Screen.Height / 2 - ABOVE_CARD - lower), true
  end
  if scene == SceneType.Login then return Vector2(place.x, AT_LOGIN), true end
  return place - Vector2(0, scene == SceneType.Fight and lower + LOWER or lower), false
end

-- Shows a toast, and returns the seconds until there is room for the next one.
local function fly(text)
  local toast = UtilsForUI.CopySceneObject(find_pattern())
  local rect = UtilsForUI.GetComponent(toast, 'UiRect')
  local label = UtilsForUI.GetComponent(toast:Find('Context'), 'Text')
  local back = UtilsForUI.GetComponent(toast:Find('BG'), 'Image')
  label.Text = text
  local height = label.PreferredHeight + MARGIN
  local isTall = height > ONE_LINE
  if isTall then
    UtilsForUI.GetComponent(toast:Find('BG'), 'UiRect').Size = Vector2(WIDE, height)
    UtilsForUI.GetComponent(toast:Find('Context'), 'UiRect').Height = height
  end
  local place, stands = place_for(height)
  rect.AnchoredPosition = place
  toast.Active = true
  count = count + 1
  local number = count
  flying[number] = toast
  TweenTools.DoAnchorPosYForLua(rect, stands and place.y or place.y + RISE, SECONDS, 0, function()
    flying[number] = nil
    toast:Destroy()
  end)
  TweenTools.DoFadeForLua(label, 0, SECONDS, 1, IN_QUINT)
  TweenTools.DoFadeForLua(back, 0, SECONDS, 1, IN_QUINT)
  return (stands or isTall) and SECONDS or GAP
end

-- Stories hide toasts. The loading picture covers them, also for a moment after the scene has loaded.
local function is_hidden()
  local picture = ViewTree.LoadingMaskCanvas:Find 'LoadingPanel'
  return ScenesManager.Instance.IsLoading or picture and picture.Active or not ViewTree.UICamera.Object.Active
end

local waiting = {}
local latest

local function show_next()
  if not waiting[1] then latest = nil return end
  local pause = is_hidden() and LOOK or fly(table.remove(waiting, 1))
  TweenTools.CreateSequence():AppendPause(pause):AppendCall(show_next):Unscaled()
end

local function show(text, isInChat)
  -- A button that is pressed again and again shows its message once. A link to an unknown thing has no words.
  if text == latest or text == '' then return end
  -- Whispers may come in faster than toasts make room, and later messages would wait for all of them.
  if isInChat and waiting[1] then return end
  -- Of buttons that are pressed in turns each shows its message once, and the last press has the last word.
  for place, other in ipairs(waiting) do
    if other == text then table.remove(waiting, place) break end
  end
  local isFree = not latest
  latest = text
  waiting[#waiting + 1] = text
  if isFree then show_next() end
end

Events.on(CoreEvent.LUA_SHOW_QUICK_TIPS, show)

local function clear()
  waiting = {}
  for _, toast in pairs(flying) do toast.Active = false end
end

-- A fight's messages mean nothing after it, and the next player must not read the whispers to this one.
Events.on(CoreEvent.FIGHT_EXIT, clear)
Events.on(CoreEvent.LOGIN_RESET_LOGIN, function()
  -- At the login the message tells why the server refused it.
  if ScenesManager.Instance.currSceneType ~= SceneType.Login then clear() end
end)

return { show = show }
