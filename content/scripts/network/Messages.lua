-- The messages that the scripts write and read themselves.
local Codec = require 'network.Codec'

Codec.record('p_equip', '')
Codec.record('p_map_pos', 'map_id:int32 tx:float32 ty:float32 tz:float32')
Codec.record('p_fashion_style', [[
    special_figure:int32 fashion_id:int32 fashion_level:int32 fashion_weapon_id:int32 fashion_weapon_level:int32 talisman_id:int32
    talisman_level:int32 weapon_id:int32 model_id:int32 body_skin:int32 body_mat:int32 head_skin:int32 head_mat:int32 back_skin:int32
    back_mat:int32 weapon_skin:int32 weapon_mat:int32 transfer_type:int32
  ]])
Codec.record('p_chat_attachment', 'id:int32 atta_type:int32 atta_content:string data:uint8[]')
Codec.record('p_msg', 'id:int32 msg:string')
Codec.record('p_account_role', 'role_id:int64 role_name:string hero_id:int32 level:int32 fashion_style:p_fashion_style')
Codec.record('p_kvi', 'key:int32 value:int32')
Codec.record('p_role_base', [[
    role_id:int64 role_label:string role_name:string account_name:string create_time:int32 server_id:int32 agent_id:int32
    last_login_ip:string last_login_time:int32 last_offline_time:int32 today_online_time:int32 login_day_count:int32 job:int32
    guild_id:int32 guild_name:string platform:string channel:string last_recharge_time:int32
  ]])
Codec.record('p_role_attr', [[
    role_id:int64 gold:int32 bind_gold:int32 silver:int32 bind_silver:int32 vit:int32 sum_pay:int32 vip_grade:int32 skill_score:int32
    honor:int32 justice:int32 activity:int32 spirit:int32 tough:int32 card_soul:int32 property_point:int32 rune_soul:int32
    lottery_score:int32 exp:int32 charge_lottery_score:int32
  ]])
Codec.record('p_figure', [[
    body_skin:int32 body_mat:int32 head_skin:int32 head_mat:int32 back_skin:int32 back_mat:int32 weapon_skin:int32 weapon_mat:int32
  ]])
Codec.record('p_prop_item_1', 'id:int32 source:int32 type:int32 value:int32 color:int32')
Codec.record('p_kvs', 'key:int32 value1:int32 value2:int32')
Codec.record('p_prop_item_2', 'id:int32 source:int32 type:int32 value:p_kvs[] color:int32')
Codec.record('p_goods', [[
    id:int32 type_id:int32 type:int32 bind:bool original_bind:bool is_rare:bool num:int32 end_time:int32 bag_pos:int32 ext_info:p_equip
    ext_map_pos:p_map_pos state:int32 is_man_made:bool
  ]])
Codec.record('p_hero', [[
    hero_type:int32 transfer_type:int32 sex:int32 level:int32 exp:int32 fashion_style:p_fashion_style figure:p_figure
    props_1:p_prop_item_1[] props_2:p_prop_item_2[] fight_power:int32 history_max_fight_power:int32 curr_title_id:int32 equips:p_goods[]
    today_level:int32 over_exp:int32
  ]])
Codec.record('p_kv_stri', 'key1:string key2:string value:int32')
Codec.record('p_function_switch', 'use_switch:bool black_list:p_kv_stri[]')
Codec.record('p_pos', 'tx:float32 ty:float32 tz:float32')
Codec.record('p_map_pet', 'type_id:int32 name:string level:int32')
Codec.record('p_map_role', [[
    role_id:int64 role_name:string sex:int32 level:int32 hero_type:int32 pos:p_pos weapon:int32 title_id:int32 state:int32 vip:int32
    team_id:int32 team_job:int32 team_state:int32 guild_id:int64 guild_name:string guild_job:int32 guild_level:int32
    move_speed_peace:int32 fashion:p_fashion_style pet:p_map_pet horse_id:int32 horse_skin_level:int32
  ]])
Codec.record('p_team_member', [[
    role_id:int64 role_name:string hero_type:int32 buddy_id:int32 level:int32 fight_power:int32 team_job:int32 state:int32
    fashion_style:p_fashion_style
  ]])
Codec.record('p_team', [[
    team_id:int32 mission_model:int32 mission_param:int32 min_level:int32 max_level:int32 fight_state:int32 auto_flag:bool is_full:bool
    members:p_team_member[] buddy_members:p_team_member[] create_time:int32 buddy_list:int32[]
  ]])

return {
  sent = {
    m_client_select_tos = { id = 217, fields = Codec.fields 'role_id:int64' },
    m_client_create_role_tos = { id = 203, fields = Codec.fields 'rolename:string job:int32 fashion_style:p_fashion_style' },
    m_map_change_map_tos = { id = 404, fields = Codec.fields 'change_id:int32 param:int64 point_index:int32' },
    m_fight_enter_tos = { id = 502, fields = Codec.fields 'type:int32 copy_id:int32 param:int32' },
    m_fight_exit_tos = { id = 503, fields = Codec.fields 'id:int64' },
    m_team_invite_join_tos = { id = 1514, fields = Codec.fields 'player_id:int64' },
    m_team_quit_tos = { id = 1511, fields = Codec.fields '' },
    m_team_refresh_info_tos = { id = 1532, fields = Codec.fields '' },
    m_chat_send_chat_tos = { id = 1602, fields = Codec.fields [[
    id:int32 channel:int32 to:int64 content:string attachment:p_chat_attachment[] type:int32
  ]] },
    m_bag_get_bag_info_tos = { id = 302, fields = Codec.fields '' },
    m_equip_load_on_tos = { id = 602, fields = Codec.fields 'equip_id:int32' },
    m_horse_select_horse_tos = { id = 7303, fields = Codec.fields 'horse_id:int32' },
    m_pet_set_follow_tos = { id = 5013, fields = Codec.fields 'type_id:int32' },
    m_play_collect_thing_tos = { id = 3105, fields = Codec.fields 'thing_id:int32' },
    m_client_logout_tos = { id = 208, fields = Codec.fields '' },
  },
  received = {
    [202] = { name = 'm_client_login_toc', fields = Codec.fields [[
    succ:bool reason:p_msg has_role:bool roles:p_account_role[] last_role:int64 time:int64 is_version_low:bool server_state:p_kvi[]
  ]] },
    [203] = { name = 'm_client_create_role_toc', fields = Codec.fields 'succ:bool reason:p_msg' },
    [205] = { name = 'm_client_enter_game_toc', fields = Codec.fields [[
    succ:bool reason:p_msg role_id:int64 role_base:p_role_base role_attr:p_role_attr hero:p_hero function_switch:p_function_switch
    server_open_time:int64 server_ids:int32[]
  ]] },
    [302] = { name = 'm_bag_get_bag_info_toc', fields = Codec.fields 'capacity:int32 sort_type:int32 goods_list:p_goods[]' },
    [402] = { name = 'm_map_enter_toc', fields = Codec.fields [[
    return_self:bool map_id:int32 map_param:int64 map_role:p_map_role other_roles:p_map_role[]
  ]] },
    [403] = { name = 'm_map_move_toc', fields = Codec.fields 'role_id:int64 x:float32 y:float32 z:float32' },
    [405] = { name = 'm_map_role_quit_toc', fields = Codec.fields 'role_id:int64' },
    [406] = { name = 'm_map_update_role_toc', fields = Codec.fields 'role_id:int64 role:p_map_role' },
    [502] = { name = 'm_fight_enter_toc', fields = Codec.fields 'succ:bool reason:p_msg' },
    [513] = { name = 'm_fight_result_toc', fields = Codec.fields 'type:int32 self_camp:int32 victory_camp:int32 reason:int32 id:int64' },
    [602] = { name = 'm_equip_load_on_toc', fields = Codec.fields 'succ:bool reason:p_msg equip:p_goods off_equip:p_goods' },
    [1302] = { name = 'm_common_award_notify_toc', fields = Codec.fields 'awards:p_kvi[] if_system_notify:int32' },
    [1507] = { name = 'm_team_notice_new_member_toc', fields = Codec.fields 'member:p_team_member buddy_list:int32[]' },
    [1511] = { name = 'm_team_quit_toc', fields = Codec.fields 'member_id:int64 buddy_list:int32[]' },
    [1512] = { name = 'm_team_set_leader_toc', fields = Codec.fields 'member_id:int64' },
    [1514] = { name = 'm_team_invite_join_toc', fields = Codec.fields 'reason:p_msg succ:bool' },
    [1517] = { name = 'm_team_notice_new_team_toc', fields = Codec.fields 'join_type:int32 team_info:p_team' },
    [1532] = { name = 'm_team_refresh_info_toc', fields = Codec.fields 'team_info:p_team' },
    [1602] = { name = 'm_chat_send_chat_toc', fields = Codec.fields 'id:int32 reason:p_msg succ:bool' },
    [1603] = { name = 'm_chat_receive_chat_toc', fields = Codec.fields [[
    channel:int32 from:int64 name:string hero_type:int32 content:string attachment:p_chat_attachment[] type:int32
  ]] },
    [3105] = { name = 'm_play_collect_thing_toc', fields = Codec.fields 'thing_id:int32 num:int32' },
  },
}
