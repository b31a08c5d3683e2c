import { App } from '#framework/core/App';
import { Toast } from '#framework/ui/Toast';
import { GardenScene } from '#games/garden/scene/GardenScene';
import { GardenPlantAreaCtrl } from '#games/garden/scene/plots/GardenPlantAreaCtrl';
import { GuideManager } from '#games/garden/tasks/guides/GuideManager';
import type { GuideStep } from '#games/garden/tasks/guides/GuideStep';
import { CANNOT_JUMP } from './GardenJumpRoute';

/** Things on the map that a route can have pointed at. */
export const GardenVantorActionRoute = {
  FOCUS_FIRST_LOCKED_AREA: 'vantor_action_focus_first_locked_area',
} as const;

const SCROLL_SECONDS = 0.35;

const focusFirstLockedLand: GuideStep = {
  id: 'focus_first_locked_land',
  targetKey: 'daduzaru.land.first_locked',
  skinPrefabPath: 'prefab/daduzaru/guide/skin/TaskFocusLockedLandGuideSkin',
  passThroughTargetKeys: ['daduzaru.land.first_locked'],
  advanceOn: 'anyClick',
  timeoutMs: 5000,
  style: {
    highlight: { shape: 'none' },
    gesture: {
      autoAlignToTarget: true,
      anchor: 'center',
      offset: { x: 0, y: 0 },
      animation: {
        type: 'moveDiagonalLoop',
        direction: 'leftTopToRightBottom',
        distance: { x: 22, y: -22 },
      },
    },
  },
};

/** Does what an action's name says. False when that isn't possible now, which a toast tells, or isn't wanted any more. */
export async function jumpVantorAction(route: string): Promise<boolean> {
  const isKnown = route === GardenVantorActionRoute.FOCUS_FIRST_LOCKED_AREA;
  if (!isKnown) console.warn('[GardenTaskVantorActionRoute] unsupported vantor action:', route);
  const refusal = isKnown ? await focusFirstLockedArea() : CANNOT_JUMP;
  if (refusal) Toast.show(refusal);
  return refusal === undefined;
}

/**
 * Brings the next plot that can be had into view and points at it. Gives what keeps it from that, if anything: an empty
 * text when the player has turned to something else.
 */
async function focusFirstLockedArea(): Promise<string | undefined> {
  const scene = GardenScene.instance;
  if (!scene?.isValid) return CANNOT_JUMP;
  if (scene.isVisitorMode()) return '当前模式无法操作土地';
  if (GuideManager.isRunning()) return '请完成当前引导';
  const plots = scene.plantAreaRoot?.getComponent(GardenPlantAreaCtrl);
  const plot = plots?.getFirstLockedOrUnlockablePlotNode();
  if (!plot?.isValid) return '暂无待解锁土地';
  const { uiManager } = App.instance;
  const isStillThere = uiManager.watchFront();
  scene.getMapViewCtrl()?.scrollToNode(plot, SCROLL_SECONDS);
  await scene.wait(SCROLL_SECONDS);
  if (!scene.isValid) return CANNOT_JUMP;
  // Whoever has closed a page since is on the way all the same.
  if (uiManager.isSceneCovered && !isStillThere()) return '';
  // The way here may have begun on a page, which goes only now: no other guide may take the free moment.
  await Promise.all([
    uiManager.uncoverScene(),
    GuideManager.start('task.focus_first_locked_area', [focusFirstLockedLand]),
  ]);
  return undefined;
}
