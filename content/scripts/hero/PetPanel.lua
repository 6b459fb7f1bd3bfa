-- The player's pets, one of which may follow, and the mounts.
local Events = require 'base.Events'
local Figure = require 'base.Figure'
local Network = require 'network.Network'
local Panel = require 'base.Panel'
local Toasts = require 'common.Toasts'

-- The button's words for pets and for mounts, and the message that calls one; 0 sends the present one away.
local PET = { come = '跟我来', rest = '歇着吧', call = function(id) Network.send('m_pet_set_follow_tos', { type_id = id }) end }
local MOUNT = { come = '骑上去', rest = '下来走', call = function(id) Network.send('m_horse_select_horse_tos', { horse_id = id }) end }

-- By the numbers of pets and mounts. `size` shrinks a figure that is too large for the panel.
local PETS = {
  [1] = { words = '尾巴尖上一点灯火。夜里走路，跟着它就不会迷路。' },
  [2] = { words = '雪夜里捡来的，灯火比别家的冷些，性子也是。' },
}
local MOUNTS = {
  [501] = { size = 0.55, name = '青牛', words = '背宽步稳，摆一壶茶也洒不出来。' },
}
local UNITS = 260

local PetPanel = Panel.class('PetPanel', 'SecondUICanvas')

function PetPanel:opened()
  self.rows, self.pets, self.mounts, self.called = {}, {}, {}, { [PET] = 0, [MOUNT] = 0 }
  self:onClick('Window/BtnClose', self.close)
  self:onClick('Window/BtnFollow', function()
    local kind, id = self.chosen.kind, self.chosen.id
    kind.call(self.called[kind] == id and 0 or id)
    if ScenesManager.Instance.currSceneType == SceneType.Fight then Toasts.show '打完这场再换' end
  end, true)
  self:hear('m_pet_info_toc', function(_, info)
    self.pets = {}
    for i, pet in ipairs(info.pet_list) do
      local look = ScenesManager.Instance:GetConfigPet(pet.type_id).CharID
      self.pets[i] =
        { kind = PET, id = pet.type_id, name = pet.name, level = pet.level, look = look, about = PETS[pet.type_id] or {} }
    end
    self:call(PET, info.follow_pet_id)
    self:fill()
  end)
  self:hear('m_horse_query_data_toc', function(_, info)
    self.mounts = {}
    for i, mount in ipairs(info.horses) do
      local about = MOUNTS[mount.horse_id]
      self.mounts[i] =
        { kind = MOUNT, id = mount.horse_id, name = about.name, level = info.level, look = mount.horse_id, about = about }
    end
    self:call(MOUNT, info.selected_horse)
    self:fill()
  end)
  self:hear('m_pet_set_follow_toc', function(_, change) self:call(PET, change.type_id) end)
  self:hear('m_horse_select_horse_toc', function(_, change)
    if change.succ then self:call(MOUNT, change.horse_id) end
  end)
  Network.send('m_pet_info_tos')
  Network.send('m_horse_query_data_tos')
end

function PetPanel:call(kind, id)
  self.called[kind] = id
  self:describe()
end

function PetPanel:fill()
  for _, row in ipairs(self.rows) do row:Destroy() end
  self.rows = {}
  local first, toggle
  for _, list in ipairs { self.pets, self.mounts } do
    for _, friend in ipairs(list) do
      local added = self:addRow(friend)
      if not first or friend.kind == PET and friend.id == self.called[PET] then first, toggle = friend, added end
    end
  end
  if not first then return end
  toggle:SetQuietly(true)
  self:choose(first)
end

function PetPanel:addRow(friend)
  local row = self:copyRow 'Window/Pets/Content/TogPet'
  self.rows[#self.rows + 1] = row
  Panel.partOf(row, 'Text', 'Text').Text = friend.name
  local toggle = UtilsForUI.GetComponent(row, 'Toggle')
  UIEventHandler.AddToggleListener(toggle, function(_, isOn)
    if isOn then self:choose(friend) end
  end)
  return toggle
end

function PetPanel:choose(friend)
  self.chosen = friend
  Figure.show(self, 'Window/Pet', Figure.lookOf(friend.look), UNITS)
  local size = friend.about.size or 1
  local stand = self:find('Window/Pet/Stage/Stand')
  -- Turned sideways, since from the front an animal is all head.
  stand.LocalScale, stand.Angles = Vector3(size, size, size), Vector3(0, 180 + 35, 0)
  self:describe()
end

function PetPanel:describe()
  local friend = self.chosen
  if not friend then return end
  self:setText('Window/Card/TxtName', friend.name)
  self:setText('Window/Card/TxtLevel', friend.level .. '级')
  self:setText('Window/Card/TxtWords', friend.about.words or '')
  self:find('Window/BtnFollow').Active = true
  self:setText('Window/BtnFollow/Text', self.called[friend.kind] == friend.id and friend.kind.rest or friend.kind.come)
end

return PetPanel
