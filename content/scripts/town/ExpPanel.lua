-- The bar of experience, and the message at a new level.
local Events = require 'base.Events'
local Panel = require 'base.Panel'
local Panels = require 'base.Panels'
local PanelIds = require 'base.PanelIds'
local Player = require 'login.Player'
local Toasts = require 'common.Toasts'

local FULL = 1000

local ExpPanel = Panel.class('ExpPanel', 'MainUICanvas')

function ExpPanel:show()
  self:part('Bar/Fill', 'UiRect').AnchorMax = Vector2(math.min(Player.exp / FULL, 1), 1)
end

-- It also counts before the panel opens: something may be given to the player while the first town still loads.
Events.on('m_hero_add_exp_toc', function(hero)
  local hasRisen = hero.new_level > Player.level
  Player.level, Player.exp, Global.Instance.level = hero.new_level, hero.new_exp, hero.new_level
  local panel = Panels.find(PanelIds.EXP_PANEL)
  if panel then panel:show() end
  if not hasRisen then return end
  Events.send(Events.LEVEL_CHANGED)
  ScenesManager.Instance:ShowRoleLvUpEffect(hero.new_level)
  AudioManager.Instance:PlayLvlUpSound()
  Toasts.show(('升到%d级，资质多了2点'):format(hero.new_level))
end)

return ExpPanel
