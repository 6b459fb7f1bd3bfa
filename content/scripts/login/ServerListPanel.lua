-- All servers, by zones.
local Events = require 'base.Events'
local Panel = require 'base.Panel'
local Servers = require 'login.Servers'

local ServerListPanel = Panel.class('ServerListPanel', 'SecondUICanvas')

local states = {
  open = '<color=#B5E08C>●</color> 畅通', busy = '<color=#D9B66A>●</color> 繁忙', full = '<color=#C8553D>●</color> 爆满',
}

function ServerListPanel:opened()
  self.rows = {}
  self:onClick('Window/BtnClose', self.close)
  self:hear(Events.SERVER_CHOSEN, self.showZones)
  self:showZones()
end

-- The list may come while the panel is open.
function ServerListPanel:showZones()
  if self.hasZones then return end
  local ids = {}
  for id in pairs(Servers.zones) do ids[#ids + 1] = id end
  table.sort(ids, function(a, b) return tonumber(a) < tonumber(b) end)
  self.hasZones = #ids > 0
  self:find('Window/TxtWaiting').Active = not self.hasZones
  for _, id in ipairs(ids) do self:addZone(id, Servers.zones[id]) end
end

-- The zone of the chosen server is open first.
function ServerListPanel:addZone(id, name)
  local zone = self:copyRow('Window/Zones/Content/TogZone')
  Panel.partOf(zone, 'Text', 'Text').Text = name
  local toggle = UtilsForUI.GetComponent(zone, 'Toggle')
  self:keep(UIEventHandler.AddToggleListener(toggle, function(_, isOn) if isOn then self:showZone(id) end end))
  if not Servers.chosen or Servers.chosen.zone_id ~= id then return end
  toggle:SetQuietly(true)
  self:showZone(id)
end

function ServerListPanel:showZone(id)
  for _, row in ipairs(self.rows) do row:Destroy() end
  self.rows = {}
  for _, server in ipairs(Servers.list) do
    if server.zone_id == id then
      local row = self:copyRow 'Window/Servers/Content/BtnServer'
      Panel.partOf(row, 'TxtName', 'Text').Text = server.server_name
      row:Find('Chosen').Active = server == Servers.chosen
      Panel.partOf(row, 'TxtState', 'Text').Text = states[server.state] or ''
      self:onPress(UtilsForUI.GetComponent(row, 'Button'), function()
        Servers.choose(server)
        self:close()
      end)
      self.rows[#self.rows + 1] = row
    end
  end
end

return ServerListPanel
