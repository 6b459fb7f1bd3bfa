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

-- The points that each slider adds. They count only once they are saved; until then they outlive the panel.
local adding
local function take_back() adding = { 0, 0, 0, 0, 0 } end
take_back()

local function is_adding()
  for _, points in ipairs(adding) do
    if points > 0 then return true end
  end
  return false
end

local RolePanel = Panel.class('RolePanel', 'SecondUICanvas')

function RolePanel:opened()
  self:onClick('Window/BtnClose', self.leave)
  self:onClick('Window/BtnKeep', self.save, true)
  for button, id in pairs { BtnRank = PanelIds.PVP_RANK_PANEL, BtnPet = PanelIds.PET_MAIN, BtnSkill = PanelIds.SKILL_PANEL } do
    self:onClick('Window/' .. button, function() self:leave(id) end)
  end
  self:hear(Events.CROWD_CHANGED, function(_, id)
    if id == Player.id then self:showHero() end
  end)
  -- A new level brings more points.
  self:hear(Events.LEVEL_CHANGED, function()
    self:loadPoints()
    self:draw(false)
  end)
  self:showHero()
  -- Turned a little, since from the front a sword is only its point.
  self:find('Window/Hero/Stage/Stand').Angles = Vector3(0, 180 + 35, 0)
  self.sliders = {}
  self:part('Window/Chart', 'UIHexagramWidget'):SetPropList({ 1, 1, 1, 1, 1, 1 }, false)
  self:loadPoints()
end

-- The core opens this panel in trial fights too, where the account has no hero yet.
function RolePanel:show()
  if Player.name == '' then return self:close() end
  self:draw(true)
end

-- A toast that is shown before the next panel opens would cover that panel's title.
function RolePanel:leave(nextPanel)
  self:close()
  if nextPanel then Panels.show(nextPanel) end
  if is_adding() then Toasts.show '点数先留着，按下“就这样”才作数' end
end

function RolePanel:showHero()
  local look = Figure.ownLook()
  if look then Figure.show(self, 'Window/Hero', look) end
end

function RolePanel:loadPoints()
  self.added = {}
  local kept, spent = Progress.get(KEY), 0
  for points in kept:gmatch '%d+' do
    self.added[#self.added + 1] = tonumber(points)
    spent = spent + points
  end
  local free = math.max(10 + Player.level * 2 - spent, 0)
  for i = 1, #BOOKS do
    self.added[i] = self.added[i] or 0
    self.sliders[i] = self.sliders[i] or UtilsForUI.AddComponent(self:find('Window/Traits/Trait' .. i), 'MultiMapSlider')
    self.sliders[i]:Init(FIXED, self.added[i], free, MOST, 1, function(_, _, points)
      self:book(i, points)
      self:draw(false)
    end)
  end
  -- Each slider's start has taken back the points of all.
  for i = 1, #BOOKS do
    self.sliders[i]:UpdateValueForLua(adding[i])
    self:book(i, adding[i])
  end
end

-- The sliders only read the free points; the panel has to write each change.
function RolePanel:book(place, points)
  local name = BOOKS[place]
  MMSCommonData.com_latent = MMSCommonData.com_latent + MMSCommonData[name] - points
  MMSCommonData[name], adding[place] = points, points
end

function RolePanel:draw(withAnimation)
  local shares = {}
  for i = 1, #BOOKS do shares[i] = (FIXED + self.added[i] + adding[i]) / MOST end
  shares[#shares + 1] = LUCK
  self:part('Window/Chart/Now', 'UIHexagramWidget'):SetPropList(shares, withAnimation)
  self:setText('Window/TxtFree', ('余 %d 点'):format(MMSCommonData.com_latent))
end

function RolePanel:save()
  if not is_adding() then return Toasts.show '还没有加点' end
  local points = {}
  for i = 1, #BOOKS do points[i] = self.added[i] + adding[i] end
  take_back()
  Progress.set(KEY, table.concat(points, ';'))
  self:loadPoints()
  self:draw(false)
  Toasts.show '记下了'
end

-- The next hero has other points.
Events.on(CoreEvent.LOGIN_RESET_LOGIN, take_back)

return RolePanel
