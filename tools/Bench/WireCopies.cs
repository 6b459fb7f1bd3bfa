/*
 * Plain data classes that WireBench fills by reflection from the game's own messages and gives to
 * MemoryPack. Field names must equal those of the messages, because values are found by name. A
 * field's type must be the same as in the message, or another class from here in place of a
 * record. The classes are partial so that MemoryPack's generator can add its code, and each needs
 * a constructor without parameters, since the copier creates it that way. Fields are written in
 * the order of their declaration, without names.
 */
using MemoryPack;

namespace Bench;

// Copies of the measured messages in the form that MemoryPack needs.

[MemoryPackable]
internal sealed partial class FightMoveTos
{
    /// <summary>
    /// The values take 8 + 3 * 4 = 20 bytes, so the fixed cost of a call weighs heavily in this
    /// message.
    /// </summary>
    public long gid;
    public float x;
    public float z;
    public float face;
}

[MemoryPackable]
internal sealed partial class FightHitToc
{
    /// <summary>
    /// Both arrays hold records, so the copier builds new arrays of the classes below instead of
    /// sharing those of the message.
    /// </summary>
    public Damage[]? hits;
    public FightAttr[]? attr_mins;
}

[MemoryPackable]
internal sealed partial class ClientLoginTos
{
    public string account = "";
    public int server_id;
    public int agent_id;
    public bool is_release;
    public string token = "";
    public string proto_md5 = "";
    public string channel = "";
    public string channel_uid = "";
    public string product_id = "";
    /// <summary>
    /// The one nested record here; the copier goes into it as it does into the message itself.
    /// </summary>
    public MachineInfo? machine_info;
}

[MemoryPackable]
internal sealed partial class FightStartToc
{
    public int fight_type;
    public int stage_id;
    public int random_seed;
    /// <summary>
    /// One to six players, each with arrays of its own, make up nearly all of this message.
    /// </summary>
    public Player[]? roles;
    public bool is_sync;
    public Kvi[]? ext_data;
    public KvStr[]? ext_data_str;
    public long id;
}

[MemoryPackable]
internal sealed partial class Damage
{
    public long atk_gid;
    public long gid;
    /// <summary>
    /// An array of plain numbers has the same type on both sides, so the copy refers to the
    /// message's own array.
    /// </summary>
    public int[]? type;
    public int buff_base_id;
    public int hp;
    public int atk_type;
}

[MemoryPackable]
internal sealed partial class FightAttr
{
    public long gid;
    public int hp;
    public int max_hp;
    public int armor;
}

[MemoryPackable]
internal sealed partial class MachineInfo
{
    public int source;
    public int affiliate;
    public string creative = "";
    public string phone_type = "";
    public string phone_version = "";
    public string ratio = "";
    public string service = "";
    public string udid = "";
    public string mac_addr = "";
    public string client_version = "";
    public string sdk_version = "";
    public string cpu = "";
    public string total_mem = "";
    public string free_mem = "";
    public int mem_enough;
    public string storage_total = "";
    public string storage_total_free = "";
    public string sd_storage_total = "";
    public string sd_storage_total_free = "";
    public string base_band = "";
    public string push_device_token = "";
    /// <summary>
    /// Its name contains "name", so it gets the Chinese text; the other texts of this class are
    /// plain ASCII.
    /// </summary>
    public string graphics_device_name = "";
}

[MemoryPackable]
internal sealed partial class Player
{
    public long role_id;
    public string role_name = "";
    public int transfer_type;
    public int ai_type;
    public long owner_id;
    public int sex;
    public int level;
    public int quality;
    public int camp;
    public int camp_job;
    /// <summary>
    /// The two lists need separate classes, as an item's value is one number here and an array of
    /// records in the second.
    /// </summary>
    public PropItem1[]? props_1;
    public PropItem2[]? props_2;
    public int hero_type;
    public Skill[]? skills;
    public int[]? skill_in_use;
    public Pos? pos;
    public Pos? dir;
    public int status;
    public Buff[]? buffs;
    public int weapon;
    public int[]? title_ids;
    public FashionStyle? fashion;
    public int fight_power;
}

[MemoryPackable]
internal sealed partial class Kvi
{
    public int key;
    public int value;
}

[MemoryPackable]
internal sealed partial class KvStr
{
    public string key = "";
    public string value = "";
}

[MemoryPackable]
internal sealed partial class PropItem1
{
    public int id;
    public int source;
    public int type;
    public int value;
    public int color;
}

[MemoryPackable]
internal sealed partial class PropItem2
{
    public int id;
    public int source;
    public int type;
    /// <summary>
    /// The deepest nesting of all: players, their items and these values have one to six elements
    /// each, so a message can hold up to 6 * 6 * 6 = 216 of them.
    /// </summary>
    public Kvs[]? value;
    public int color;
}

[MemoryPackable]
internal sealed partial class Skill
{
    public int id;
    public int level;
}

[MemoryPackable]
internal sealed partial class Pos
{
    public float tx;
    public float ty;
    public float tz;
}

[MemoryPackable]
internal sealed partial class Buff
{
    public int buff_id;
    public int buff_type;
    public int level;
    public int buff_state;
    public long next_time;
    public long actor_gid;
    public int actor_type;
    public long from_gid;
    public int from_type;
    public long start_time;
    public long end_time;
    public int is_benefit;
    public int[]? param_int;
    /// <summary>
    /// The only array of floats in these messages, and so the one that uses the float branch when
    /// arrays are filled.
    /// </summary>
    public float[]? param_float;
}

[MemoryPackable]
internal sealed partial class FashionStyle
{
    /// <summary>
    /// Eighteen integers and nothing else, so this record measures how fast plain numbers pass
    /// through.
    /// </summary>
    public int special_figure;
    public int fashion_id;
    public int fashion_level;
    public int fashion_weapon_id;
    public int fashion_weapon_level;
    public int talisman_id;
    public int talisman_level;
    public int weapon_id;
    public int model_id;
    public int body_skin;
    public int body_mat;
    public int head_skin;
    public int head_mat;
    public int back_skin;
    public int back_mat;
    public int weapon_skin;
    public int weapon_mat;
    public int transfer_type;
}

[MemoryPackable]
internal sealed partial class Kvs
{
    public int key;
    public int value1;
    public int value2;
}
