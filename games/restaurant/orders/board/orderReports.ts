import { RestaurantBridge } from '#games/restaurant/host/RestaurantBridge';

const PAGE = { $title: 'varno_restaurant_order' };

export function reportOrderPageView(): void {
  RestaurantBridge.reportSensors('zabuzo_page_view', PAGE);
}

export function reportClaimClick(isSuccess: boolean): void {
  RestaurantBridge.reportSensors('mutual_click_template', {
    ...PAGE,
    $element_content: 'claim',
    mutual_click_is_success: isSuccess,
  });
}
