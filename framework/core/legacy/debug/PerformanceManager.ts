/*
 * Passes on the figures of DebugUtil and puts a status label on the screen in DEBUG mode. The
 * label and the statistics overlay are separate nodes: showStatusUI doesn't start the overlay that
 * the counters are read from, so DebugUtil.showStats has to be called for them as well.
 */
import { Game } from '#engine/scene/Game';
import { build } from '#engine/view/build';
import { LoggerManager } from '#framework/core/LoggerManager';
import { program } from '#framework/core/program';
import { DebugUtil } from './DebugUtil';
import { PerformanceUI } from './PerformanceUI';

const warn = (text: string) => program.getInstance(LoggerManager).warn(text);

/** The developers' status overlay, `GFM.PreformanceMgr`. Its figures are 0 unless `DebugUtil` shows its statistics. */
export class PerformanceManager {
  get drawCalls(): number {
    return DebugUtil.getDrawCalls();
  }

  get fps(): number {
    return DebugUtil.getFPS();
  }

  /** In megabytes. */
  get textureMemory(): number {
    return DebugUtil.getTextureMemory();
  }

  showStatusUI(color = '#00ff00'): void {
    const { scene } = Game.running;
    // A scene without a Canvas child takes the label itself; with no scene at all, a warning is
    // logged. The label is then looked up by name, so a second call adds nothing and the first
    // colour stays.
    const canvas = scene?.child('Canvas') ?? scene;
    if (!program.DEBUG) warn('PerformanceManager: Performance UI is only available in DEBUG mode.');
    else if (!canvas) warn('Canvas node not found in the scene.');
    else if (!canvas.child('PerformanceUI'))
      canvas.addChild(
        build({
          name: 'PerformanceUI',
          size: [700, 500],
          anchor: [0, 1],
          pin: { left: 20, top: 50 },
          label: { fontSize: 20, lineHeight: 20, color, overflow: 'grow', align: 'left', valign: 'top' },
          with: [PerformanceUI],
        }),
      );
  }
}
