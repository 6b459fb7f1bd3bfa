-- What the scripts show of goods, equipment and gems. Names, qualities and looks come from their tables.
local goods = require 'hero.Goods'

local Things = {}

local words = {
  [1] = '串在一起，叮当作响。\n镇上不收，留着听响。', [2] = '药性早散了，\n只剩一点香气。',
  [3] = '镇上添灯用坛里的油，\n这点留作纪念。', [201] = '湖心捞起的石头，\n摸着是暖的，留作纪念。', [101] = '竹节做的剑柄，轻快。',
  [102] = '杖头一点灯火，风吹不灭。', [103] = '剑光如水，出鞘带风。', [104] = '刃宽如月，\n挥起来先听见风。',
}

-- What weapons change in a fight.
local deeds = {
  [101] = '招式不变。', [102] = '普通攻击一次\n掷出三颗火弹。', [103] = '普通攻击换成断水剑法，\n剑气随剑而出。', [104] = '招式不变。',
}

local unknown = { name = '杂物', quality = 1 }

-- How rare a thing is, from 1 on: the colour of its frame.
function Things.qualityOf(kind) return (goods[kind] or unknown).quality end

function Things.nameOf(kind) return (goods[kind] or unknown).name end

function Things.wordsOf(kind) return words[kind] or '' end

function Things.deedOf(kind) return deeds[kind] end

-- A weapon's skin and material; nil for other things.
function Things.skinOf(kind)
  local thing = goods[kind]
  if thing then return thing.skin, thing.material end
end

-- Puts a weapon into the hand of a look; other things change nothing.
function Things.arm(look, kind)
  local skin, material = Things.skinOf(kind)
  if skin then look.weaponSkinId, look.weaponMatId = skin, material end
end

function Things.isWeapon(kind) return goods[kind] ~= nil and goods[kind].skin ~= nil end

function Things.paint(image, kind)
  SpriteManager.Instance:SetImage(image, 'item_' .. kind, false)
end

return Things
