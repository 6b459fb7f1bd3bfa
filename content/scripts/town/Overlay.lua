-- What lies over the scene: its main panel, the stick, the plates over heads and the chat.
local Panels = require 'base.Panels'
local PanelIds = require 'base.PanelIds'

local Overlay = {}

-- The stick is only not drawn, so that keys still lead the hero away.
function Overlay.show(isShown)
  UtilsForUI.GetComponent(ViewTree.MainUICanvas, 'Canvas').Enabled = isShown
  ViewTree.HudCanvas.Active = isShown
  local chat = Panels.find(PanelIds.CHAT_MAIN)
  if not chat then return end
  chat.root.Active = isShown
  -- Lines that came meanwhile get their places only now, and the chat must scroll to the last one.
  if isShown then chat:show() end
end

return Overlay
