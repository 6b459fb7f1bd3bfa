-- The first script that runs: loads all others and answers the core.
local Events = require 'base.Events'
local Panels = require 'base.Panels'
local PanelIds = require 'base.PanelIds'
local Player = require 'login.Player'
local Servers = require 'login.Servers'
local Things = require 'hero.Things'

Panels.register(PanelIds.LOGIN_PANEL, require 'login.LoginPanel')
Panels.register(PanelIds.SERVERLIST_PANEL, require 'login.ServerListPanel')
Panels.register(PanelIds.ROLECREATE_PANEL, require 'hero.HeroPanel')
Panels.register(PanelIds.MAIN_PANEL, require 'town.MainPanel')
Panels.register(PanelIds.EXP_PANEL, require 'town.ExpPanel')
Panels.register(PanelIds.PHONE_INFO_PANEL, require 'town.InfoPanel')
Panels.register(PanelIds.MAIN_ROLE_PANEL, require 'hero.RolePanel')
Panels.register(PanelIds.SKILL_PANEL, require 'hero.SkillPanel')
Panels.register(PanelIds.PET_MAIN, require 'hero.PetPanel')
Panels.register(PanelIds.BAG_PANEL, require 'hero.BagPanel')
Panels.register(PanelIds.PVP_RANK_PANEL, require 'hero.RankPanel')
Panels.register(PanelIds.MAIN_ROLE_OTHER_HEAD, require 'town.OtherPanel')
Panels.register(PanelIds.NPC_DIALOG, require 'town.TalkPanel')
Panels.register(PanelIds.WORLD_MAP_PANEL, require 'town.PlacesPanel')
Panels.register(PanelIds.MY_TEAM, require 'town.TeamPanel')
Panels.register(PanelIds.CHAT_MAIN, require 'town.ChatPanel')
Panels.register(PanelIds.FIGHT_WIN_PANEL, require 'fight.ResultPanel')
Panels.register(PanelIds.FIGHT_PAUSE_PANEL, require 'fight.PausePanel')
Panels.register('guide', require 'fight.GuidePanel')
Panels.register(PanelIds.NEWBIE, require 'fight.NewcomerPanel')
Panels.register(PanelIds.TEST_UI, require 'common.GalleryPanel')
Panels.register('harm', require 'places.HarmPanel')
Panels.register('widgets', require 'common.WidgetPanel')
Panels.register('phone', require 'common.PhonePanel')
Panels.register(PanelIds.SETTING_PANEL, require 'common.SettingsPanel')
require 'common.Toasts'
require 'fight.Clock'
require 'places.HerbField'
require 'places.Royale'
require 'places.TreasureField'
require 'town.Clicks'
require 'town.Marks'
require 'town.Pets'
require 'town.Storyteller'
require 'login.Session'

-- Handlers whose errors the core must get; errors of other listeners only leave a line in the log.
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
  [GetLuaDataType.ITEM_NAME] = Things.nameOf,
  [GetLuaDataType.GANG_ID] = function() return Player.gang end,
  -- Clothes do not change with their level here: all keep their first look.
  [GetLuaDataType.LOOK_PHASE] = function() return '1' end,
}

-- What the core asks the scripts.
function GetLuaData(kind, ...)
  local answer = answers[kind]
  if answer then return answer(...) end
end
