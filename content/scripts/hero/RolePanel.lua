-- The hero's figure and traits, and the points that can still be spent on them.
local Events = require 'base.Events'
local Figure = require 'base.Figure'
local Panel = require 'base.Panel'
local Panels = require 'base.Panels'
local PanelIds = require 'base.PanelIds'
local Player = require 'login.Player'
local Progress = require 'base.Progress'
local Toasts = require 'common.Toasts'

-- The field of `MMSCommonData` in which each slider books its points.
local BOOKS = { 'pv', 'lv', 'mv', 'tv', 'rv' }
-- The server makes the hero stronger by the points under this key.
local KEY, FIXED, MOST, LUCK = 'TRAITS', 20, 60, 0.6

local RolePanel = Panel.class('RolePanel', 'SecondUICanvas')

function RolePanel:opened()
  self:onClick('Window/BtnClose', self.close)
  self:onClick('Window/BtnKeep', self.save)
  self:onClick('Window/BtnRank', function()
    self:close()
    Panels.show(PanelIds.PVP_RANK_PANEL)
  end)
  self:onClick('Window/BtnPet', function()
    self:close()
    Panels.show(PanelIds.PET_MAIN)
  end)
  self:onClick('Window/BtnSkill', function()
    self:close()
    Panels.show(PanelIds.SKILL_PANEL)
  end)
  self:hear(Events.CROWD_CHANGED, function(_, id)
    if id == Player.id then self:showHero() end
  end)
  self:showHero()
  self.sliders = {}
  self:part('Window/Chart', 'UIHexagramWidget'):SetPropList({ 1, 1, 1, 1, 1, 1 }, false)
  self:loadPoints()
  self:show(true)
  Progress.mark 'TRAITS_SEEN'
end

function RolePanel:showHero()
  local look = Figure.ownLook()
  if look then Figure.show(self, 'Window/Hero', look) end
end

function RolePanel:loadPoints()
  self.added, self.adding = {}, {}
  local kept, spent = Progress.get(KEY), 0
  for points in kept:gmatch '%d+' do
    self.added[#self.added + 1] = tonumber(points)
    spent = spent + points
  end
  local free = math.max(10 + Player.level * 2 - spent, 0)
  for i = 1, #BOOKS do
    self.added[i], self.adding[i] = self.added[i] or 0, 0
    self.sliders[i] = self.sliders[i] or UtilsForUI.AddComponent(self:find('Window/Traits/Trait' .. i), 'MultiMapSlider')
    self.sliders[i]:Init(FIXED, self.added[i], free, MOST, 1, function(_, _, adding) self:book(i, adding) end)
  end
end

-- The sliders only read the free points; the panel has to write each change.
function RolePanel:book(place, adding)
  local name = BOOKS[place]
  MMSCommonData.com_latent = MMSCommonData.com_latent + MMSCommonData[name] - adding
  MMSCommonData[name] = adding
  self.adding[place] = adding
  self:show(false)
end

function RolePanel:show(withAnimation)
  local shares = {}
  for i = 1, #BOOKS do shares[i] = (FIXED + self.added[i] + self.adding[i]) / MOST end
  shares[#shares + 1] = LUCK
  self:part('Window/Chart/Now', 'UIHexagramWidget'):SetPropList(shares, withAnimation)
  self:setText('Window/TxtFree', ('余 %d 点'):format(MMSCommonData.com_latent))
end

function RolePanel:save()
  local points = {}
  for i = 1, #BOOKS do points[i] = self.added[i] + self.adding[i] end
  Progress.set(KEY, table.concat(points, ';'))
  self:loadPoints()
  self:show(false)
  Toasts.show '记下了'
end

return RolePanel
