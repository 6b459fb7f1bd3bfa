-- A new account picks its hero, after a trial fight if it likes.
local Events = require 'base.Events'
local Network = require 'network.Network'
local Panel = require 'base.Panel'

local HEROES = {
  { id = 10001, name = '青锋', words = '近身快剑，善破护甲' },
  { id = 10002, name = '流火', words = '火术远攻，善困群敌' },
}
local TRIAL = 2003

local HeroPanel = Panel.class('HeroPanel', 'SecondUICanvas')

function HeroPanel:opened()
  for i, hero in ipairs(HEROES) do
    local card = 'Heroes/TogHero' .. i
    self:setText(card .. '/TxtName', hero.name)
    self:setText(card .. '/TxtWords', hero.words)
    local toggle = self:part(card, 'Toggle')
    self:keep(UIEventHandler.AddToggleListener(toggle, function(_, isOn) if isOn then self.hero = hero end end))
    if i == 1 then toggle.IsOn = true end
  end
  self.hero = self.hero or HEROES[1]
  self:onClick('BtnTry', function()
    self:close()
    Events.send(Events.TRIAL_WANTED, self.hero.id, TRIAL)
  end)
  self:onClick('BtnEnter', function()
    local name = UtilsForUI.TrimString(self:part('InputName', 'UiInputField').Text)
    Network.send('m_client_create_role_tos', { rolename = name, job = self.hero.id })
  end)
end

return HeroPanel
