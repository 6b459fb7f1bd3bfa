-- What the player owns and wears, as the server counts it.
local Crowd = require 'town.Crowd'
local Events = require 'base.Events'
local Network = require 'network.Network'
local Things = require 'hero.Things'

local Bag = { things = {} }

function Bag.refresh() Network.send('m_bag_get_bag_info_tos') end

function Bag.has(kind)
  for _, thing in ipairs(Bag.things) do
    if thing.type_id == kind then return true end
  end
  return false
end

-- The weapon in the hero's hand; 0 for the one that every hero has at first.
function Bag.findWorn()
  return Crowd.own and Crowd.own.fashion and Crowd.own.fashion.weapon_id or 0
end

-- The rarest weapon that can be worn, if there is any.
function Bag.findWeapon()
  local best
  for _, thing in ipairs(Bag.things) do
    local kind = thing.type_id
    if Things.isWeapon(kind) and (not best or Things.qualityOf(kind) >= Things.qualityOf(best)) then best = kind end
  end
  return best
end

function Bag.hasNewWeapon()
  return Bag.findWorn() == 0 and Bag.findWeapon() ~= nil
end

function Bag.wear(kind) Network.send('m_equip_load_on_tos', { equip_id = kind }) end

Events.on('m_bag_get_bag_info_toc', function(bag)
  Bag.things = bag.goods_list
  table.sort(Bag.things, function(a, b) return a.type_id < b.type_id end)
  Events.send(Events.BAG_CHANGED)
end)

Events.on('m_common_award_notify_toc', Bag.refresh)

return Bag
