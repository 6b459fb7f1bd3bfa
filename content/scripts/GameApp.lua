-- The first script that runs: it brings the others to life and answers the core.
local Events = require 'base.Events'
local Panels = require 'base.Panels'
local PanelIds = require 'base.PanelIds'
local Player = require 'login.Player'
local Servers = require 'login.Servers'

Panels.register(PanelIds.LOGIN_PANEL, require 'login.LoginPanel')
Panels.register(PanelIds.SERVERLIST_PANEL, require 'login.ServerListPanel')
Panels.register(PanelIds.MAIN_ROLE_PANEL, require 'login.RolePanel')
Panels.register(PanelIds.TEST_UI, require 'common.GalleryPanel')
Panels.register(PanelIds.PHONE_INFO_PANEL, require 'common.PhonePanel')
require 'common.Toasts'
require 'login.Session'

-- Handlers whose mistakes the core must hear of; other listeners only leave a line in the log.
local vital = { [CoreEvent.SERVER_LIST_DOWNLOAD_FINISH] = Servers.read }

-- Everything that the core tells the scripts.
function LuaEventDispatch(name, ...)
  if vital[name] then vital[name](...) end
  Events.send(name, ...)
end

function EnableLuaLog(enabled)
  Events.traced = enabled
end

local answers = {
  [GetLuaDataType.ROLE_DATA] = function(role) return role == Player.id and Player.name or nil end,
  -- Gap: "ITEM_NAME" is answered once the player has a bag.
  [GetLuaDataType.GANG_ID] = function() return Player.gang end,
  -- Clothes do not change with their level here: all keep their first look.
  [GetLuaDataType.LOOK_PHASE] = function() return '1' end,
}

-- What the core asks the scripts.
function GetLuaData(kind, ...)
  local answer = answers[kind]
  if answer then return answer(...) end
end
