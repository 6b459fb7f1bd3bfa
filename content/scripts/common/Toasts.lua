-- Short messages that rise and fade.
local Events = require 'base.Events'

local RISE, SECONDS = 96, 1.6
local IN_QUINT = 14

local pattern

local function find_pattern()
  if pattern then return pattern end
  LuaExtendLib.DownLoadPanel('ToastPanel', function(template)
    pattern = UtilsForUI.AddPanel(ViewTree.QuickTipsCanvas, template:Copy(nil)):Find('QuickTips')
  end)
  return pattern
end

local function show(text)
  local toast = UtilsForUI.CopySceneObject(find_pattern())
  local rect = UtilsForUI.GetComponent(toast, 'UiRect')
  local label = UtilsForUI.GetComponent(toast:Find('Context'), 'Text')
  local back = UtilsForUI.GetComponent(toast:Find('BG'), 'Image')
  label.Text = text
  rect.AnchoredPosition = UtilsForUI.GetComponent(pattern, 'UiRect').AnchoredPosition
  toast.Active = true
  TweenTools.DoAnchorPosYForLua(rect, rect.AnchoredPosition.y + RISE, SECONDS, 0, function() toast:Destroy() end)
  TweenTools.DoFadeForLua(label, 0, SECONDS, 1, IN_QUINT)
  TweenTools.DoFadeForLua(back, 0, SECONDS, 1, IN_QUINT)
end

Events.on('LUA_SHOW_QUICK_TIPS', show)

return { show = show }
