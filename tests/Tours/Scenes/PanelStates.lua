-- What panels show when they are opened alone. Their own scripts build them, as in the game. This file stands in for the server
-- and for earlier steps of the player, where a panel needs more than a hero in the game, and adds further states worth a look.
local Bag = require 'hero.Bag'
local Chat = require 'town.Chat'
local Crowd = require 'town.Crowd'
local Events = require 'base.Events'
local Figure = require 'base.Figure'
local Panels = require 'base.Panels'
local PanelIds = require 'base.PanelIds'
local Player = require 'login.Player'
local Servers = require 'login.Servers'
local Session = require 'login.Session'
local Toasts = require 'common.Toasts'

-- There is no server. Messages are still made, so that mistakes in them are found.
LuaSocketManager = { Instance = { Send = function() end } }
function Session.start() end

-- The hero is in no town from which the look could be taken.
function Figure.ownLook() return Figure.lookOf(Player.hero) end

local function find_servers()
  local list = {}
  for i, name in ipairs { '青石镇', '湖畔灯火', '竹院听风', '石狮守夜', '柳岸', '渡口', '茶摊旧事' } do
    list[i] = ('{"zone_id":"1","server_id":"%d","server_name":"%s","game_port":"1","ip_addr":"","state":"%s"}'):format(
      i, name, ({ 'open', 'busy', 'full' })[i % 3 + 1])
  end
  Servers.read('{"zone_list":{"1":"江湖一区","2":"江湖二区"},"server_list":[' .. table.concat(list, ',') .. ']}')
end

local function log_in()
  find_servers()
  Player.set { role_id = '10001', role_name = '云游客沈青锋', hero_id = 10001, level = 12 }
  Player.exp = 640
  Crowd.own = { role_id = Player.id, role_name = Player.name, hero_type = 10001, level = 12, team_id = 3, team_job = 1, fashion = { weapon_id = 101 } }
  Crowd.others = {}
  for id, name in pairs { ['7'] = '牧云生', ['1'] = '卖伞的阿婆', ['2'] = '钓鱼郎', ['3'] = '夜渡客' } do
    Crowd.others[id] = { role_id = id, role_name = name, hero_type = 10002, level = 24, team_id = 3, team_job = 0 }
  end
  Bag.things = { { type_id = 1, num = 62 }, { type_id = 2, num = 3 }, { type_id = 101, num = 1 }, { type_id = 103, num = 1 }, { type_id = 201, num = 1 } }
end

local function in_game(id, ...)
  local arguments = { ... }
  return function()
    log_in()
    return Panels.show(id, unpack(arguments))
  end
end

local states = {}

function states.LoginPanel()
  find_servers()
  Panels.show(PanelIds.LOGIN_PANEL)
end

function states.LoginWaiting()
  find_servers()
  local panel = Panels.show(PanelIds.LOGIN_PANEL)
  panel.account.Text = '阿青'
  panel:enter()
end

function states.ServerListPanel()
  find_servers()
  Panels.show(PanelIds.SERVERLIST_PANEL)
end

function states.ServersMissing() Panels.show(PanelIds.SERVERLIST_PANEL) end

function states.ServersLate()
  Panels.show(PanelIds.SERVERLIST_PANEL)
  find_servers()
end

-- Again and again, since a toast fades while the scene still loads.
local function with_toast(show)
  log_in()
  Panels.show(PanelIds.MAIN_PANEL)
  TimerForLua():BeginTimerBeat(0.1, show)
end

function states.ToastPanel() with_toast(function() Toasts.show '青石镇的灯笼整夜不熄' end) end

function states.ToastWhisper()
  with_toast(function()
    Events.send('m_chat_receive_chat_toc', { channel = 4, from = '2', name = '柳娘',
      content = '湖边的灯笼都点上了，[104.青龙偃月]也磨好了，今晚来渡口坐坐吧，船夫说雾散了就能过江<emoji_smile>' })
  end)
end

states.TalkPanel = in_game(PanelIds.NPC_DIALOG, 1)
states.HarmPanel = in_game('harm', 12680)

function states.PetPanel()
  log_in()
  Panels.show(PanelIds.PET_MAIN)
  Events.send('m_pet_info_toc', { follow_pet_id = 1, pet_list = { { type_id = 1, name = '灯笼狐', level = 20 }, { type_id = 2, name = '雪灯狐', level = 20 } } })
  Events.send('m_horse_query_data_toc', { horses = { { horse_id = 501 } }, level = 1, selected_horse = 501 })
end

function states.ChatPanel()
  log_in()
  for _, name in ipairs { '牧云生', '云游客1', '钓鱼郎' } do
    Chat.lines[#Chat.lines + 1] = { name = name, words = '渡口今晚放灯，谁去？我在石桥边上等你们，带上 lamp oil 和[103.断水剑]<emoji_smile>' }
  end
  Panels.show(PanelIds.CHAT_MAIN)
end

states.OtherPanel = in_game(PanelIds.MAIN_ROLE_OTHER_HEAD, 7)

function states.OtherGranny()
  log_in()
  Crowd.others['1'] = { role_id = '1', role_name = '卖伞的阿婆', hero_type = 10001, level = 0, fashion = { body_skin = 4002 } }
  Panels.show(PanelIds.MAIN_ROLE_OTHER_HEAD, 1)
end

states.ResultPanel = in_game(PanelIds.FIGHT_WIN_PANEL, true, { { key = 4, value = 335 }, { key = 103, value = 1 }, { key = 104, value = 0 } })
states.ResultLost = in_game(PanelIds.FIGHT_WIN_PANEL, false, {})

function states.GuidePanel()
  log_in()
  ScenesManager.Instance.currentScene:ShowJoyStick(true)
  local panel = Panels.show 'guide'
  -- As if the next enemy stood behind the hero's right.
  function panel:choose() return { path = 'Joystick', words = '推动圆盘，或按 W A S D，朝箭头走' }, Vector3(1, 0, -1) end
  panel:point(panel:choose())
end

function states.GalleryMenu()
  log_in()
  Panels.show(PanelIds.TEST_UI):part('Window/DropQuality', 'UiDropDown'):Open()
end

function ShowAlone(name)
  local show = states[name] or in_game(Panels.idOf(name) or error('GameApp.lua registers no panel with the template ' .. name, 0))
  show()
end
