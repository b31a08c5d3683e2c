/**
 * Words of the HUD in Chinese and English. Keys after garden_entry_ end in the entry's node name,
 * from which the bar's controller builds them; {amount} and {count} are filled in by it.
 */
export const texts = {
  garden_hud_withdraw: { zh: '提现', en: 'Cash out' },
  garden_entry_FlowerEntry: { zh: '花种', en: 'Flowers' },
  garden_entry_ShopEntry: { zh: '商店', en: 'Shop' },
  garden_entry_WarehouseEntry: { zh: '仓库', en: 'Storage' },
  garden_entry_BuildEntry: { zh: '建造', en: 'Build' },
  garden_entry_FriendEntry: { zh: '好友', en: 'Friends' },
  garden_entry_ButlerEntry: { zh: '管家', en: 'Butler' },
  daduzaru_building_redpacket_amount: { zh: '{amount}元', en: '{amount} yuan' },
  daduzaru_butler_working: { zh: '使用中', en: 'Working' },
  daduzaru_butler_remaining_count: { zh: '{count}次', en: '{count} left' },
};
