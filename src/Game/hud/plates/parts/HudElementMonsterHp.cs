/*
 * Supplies only sprite names; the behaviour comes from HudElementHp.
 */
namespace UIHud;

public sealed class HudElementMonsterHp() : HudElementHp("xuetiao_7", "guaiwu_hujia_1", "com_xuetiao_2", "xuetiao_8");
