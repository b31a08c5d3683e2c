/** The garden's sounds, for `App.instance.audioManager`. Only the building's is played and has a clip. */
export const AudioID = {
  SFX_ButtonClick: 'sfx_button_click',
  SFX_BuildingBuild: 'sfx/garden_building_build',
  SFX_Harvest: 'sfx_harvest',
  SFX_DrawCard: 'sfx_draw_card',
  SFX_BattleAttack: 'sfx_battle_attack',
  SFX_SkillCast: 'sfx_skill_cast',
  SFX_Victory: 'sfx_victory',
  SFX_Defeat: 'sfx_defeat',
  SFX_RedPacketDrop: 'sfx_redpacket_drop',
  SFX_CoinFly: 'sfx_coin_fly',
} as const;
