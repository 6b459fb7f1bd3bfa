-- Names of goods and equipment, as the scripts show them.
local Things = {}

local names = {
  [1] = '铜钱', [2] = '金疮药', [3] = '灯油', [101] = '青竹剑', [102] = '灯火法杖', [103] = '断水剑', [104] = '青龙偃月',
  [201] = '湖心石',
}
local words = {
  [1] = '串在一起，叮当作响。', [2] = '敷在伤口上，凉丝丝的。', [3] = '灯笼离不了它。', [101] = '竹节做的剑柄，轻快。',
  [102] = '杖头一点灯火，风吹不灭。', [103] = '剑光如水，出鞘带风。', [104] = '刃宽如月，挥起来先听见风。',
  [201] = '湖心捞起的石头，摸着是暖的。',
}

-- What weapons change in a fight.
local deeds = {
  [101] = '招式不变。', [102] = '普通攻击一次\n掷出三颗火弹。', [103] = '普通攻击带出剑气，\n够得更远。', [104] = '招式不变。',
}

-- How rare a thing is, from 1 on: the colour of its frame.
local qualities = { [3] = 2, [101] = 2, [102] = 2, [103] = 3, [104] = 3, [201] = 3 }

function Things.qualityOf(kind) return qualities[kind] or 1 end

function Things.nameOf(kind) return names[kind] or '杂物' end

function Things.wordsOf(kind) return words[kind] or '' end

function Things.deedOf(kind) return deeds[kind] end

function Things.isWeapon(kind) return kind > 100 and kind < 200 end

function Things.paint(image, kind)
  SpriteManager.Instance:SetImage(image, 'item_' .. kind, false)
end

return Things
