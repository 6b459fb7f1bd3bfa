-- What the player owns, as the server counts it.
local Events = require 'base.Events'
local Network = require 'network.Network'

local Bag = { things = {} }

function Bag.refresh() Network.send('m_bag_get_bag_info_tos', {}) end

function Bag.has(kind)
  for _, thing in ipairs(Bag.things) do
    if thing.type_id == kind then return true end
  end
  return false
end

function Bag.wear(kind) Network.send('m_equip_load_on_tos', { equip_id = kind }) end

Events.on('m_bag_get_bag_info_toc', function(bag)
  Bag.things = bag.goods_list
  table.sort(Bag.things, function(a, b) return a.type_id < b.type_id end)
  Events.send(Events.BAG_CHANGED)
end)

Events.on('m_common_award_notify_toc', Bag.refresh)

return Bag
