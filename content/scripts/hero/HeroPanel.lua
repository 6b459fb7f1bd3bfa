-- A new account picks its hero, after a trial fight if it likes.
local Events = require 'base.Events'
local Fight = require 'fight.Fight'
local Network = require 'network.Network'
local Panel = require 'base.Panel'
local Toasts = require 'common.Toasts'

local HEROES = {
  { id = 10001, name = '青锋', words = '近身快剑，善破护甲' },
  { id = 10002, name = '流火', words = '火术远攻，善烧群敌' },
}
local TRIAL = 2003

-- Choice and name outlive the panel, which a trial fight closes.
local chosen, name = HEROES[1], ''

local HeroPanel = Panel.class('HeroPanel', 'SecondUICanvas')

function HeroPanel:opened()
  for i, hero in ipairs(HEROES) do
    local card = 'Heroes/TogHero' .. i
    self:setText(card .. '/TxtName', hero.name)
    self:setText(card .. '/TxtWords', hero.words)
    local toggle = self:part(card, 'Toggle')
    toggle.IsOn = hero == chosen
    self:keep(UIEventHandler.AddToggleListener(toggle, function(_, isOn) if isOn then chosen = hero end end))
  end
  local field = self:field 'InputName'
  field.Text = name
  self:onClick('BtnTry', function()
    -- The new hero is on the way to the town.
    if self.isCreating then return end
    name = field.Text
    self:close()
    Events.send(Events.TRIAL_WANTED, chosen.id, TRIAL)
  end)
  -- The name is required: the second click of a double click on the login's button lands on this one.
  local function enter()
    local wanted = UtilsForUI.TrimString(field.Text)
    if wanted == '' then
      field:BeginEditing()
      return Toasts.show '先给主角取个名字'
    end
    -- The server would refuse the second hero of a double click, and say so.
    if self.isCreating then return end
    self.isCreating = true
    Network.send('m_client_create_role_tos', { rolename = wanted, job = chosen.id })
  end
  field.Submitted = enter
  self:onClick('BtnEnter', enter)
  self:hear('m_client_create_role_toc', function(_, answer)
    -- Another client has chosen a hero for this account meanwhile. Only a new login finds it.
    if not answer.succ then LoginManager.Instance:ReturnLogin() end
  end)
end

-- The core asks for a hero where a trial ended. There the player sees the result first, and chooses after leaving it.
function HeroPanel:show()
  if ScenesManager.Instance.currSceneType ~= SceneType.Fight then return end
  self:close()
  Fight.endTrial()
end

-- The next account chooses anew.
Events.on(CoreEvent.LOGIN_RESET_LOGIN, function() chosen, name = HEROES[1], '' end)

return HeroPanel
