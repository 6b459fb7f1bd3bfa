-- The player's pets, and which of them follows him.
local Events = require 'base.Events'
local Figure = require 'base.Figure'
local Network = require 'network.Network'
local Panel = require 'base.Panel'

-- Pets by their rows: who they are in "Char", and what is told of them.
local KINDS = {
  [1] = { look = 401, words = '尾巴尖上一点灯火。夜里走路，跟着它就不会迷路。' },
  [2] = { look = 401, words = '雪夜里捡来的，灯火比别家的冷些，性子也是。' },
}
local UNITS = 260

local PetPanel = Panel.class('PetPanel', 'SecondUICanvas')

function PetPanel:opened()
  self.rows = {}
  self:onClick('Window/BtnClose', self.close)
  self:onClick('Window/BtnFollow', function()
    Network.send('m_pet_set_follow_tos', { type_id = self.following == self.chosen.type_id and 0 or self.chosen.type_id })
  end)
  self:hear('m_pet_info_toc', function(_, info)
    self.following = info.follow_pet_id
    self:fill(info.pet_list)
  end)
  self:hear('m_pet_set_follow_toc', function(_, change)
    self.following = change.type_id
    self:describe()
  end)
  Network.send('m_pet_info_tos', {})
end

function PetPanel:fill(pets)
  for _, row in ipairs(self.rows) do row:Destroy() end
  self.rows = {}
  local first = self.following == 0 and pets[1] and pets[1].type_id or self.following
  for i, pet in ipairs(pets) do
    local row = self:copyRow 'Window/Pets/Content/TogPet'
    self.rows[i] = row
    Panel.partOf(row, 'Text', 'Text').Text = pet.name
    local toggle = UtilsForUI.GetComponent(row, 'Toggle')
    UIEventHandler.AddToggleListener(toggle, function(_, isOn)
      if isOn then self:choose(pet) end
    end)
    toggle.IsOn = pet.type_id == first
  end
end

function PetPanel:choose(pet)
  self.chosen = pet
  Figure.show(self, 'Window/Pet', Figure.lookOf(KINDS[pet.type_id].look), UNITS)
  self:describe()
end

function PetPanel:describe()
  local pet = self.chosen
  if not pet then return end
  self:setText('Window/Card/TxtName', pet.name)
  self:setText('Window/Card/TxtLevel', pet.level .. '级')
  self:setText('Window/Card/TxtWords', KINDS[pet.type_id].words)
  self:find('Window/BtnFollow').Active = true
  self:setText('Window/BtnFollow/Text', self.following == pet.type_id and '歇着吧' or '跟我来')
end

return PetPanel
