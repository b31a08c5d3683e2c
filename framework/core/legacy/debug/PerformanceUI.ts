/*
 * Polls the managers and `DebugUtil` instead of listening to them: each write reads the present
 * values and replaces the label's whole text, so the component keeps no state of its own. The
 * socket's part comes from a helper that asks for the heartbeat's figures only while there is a
 * connection.
 */
import { Component } from '#engine/scene/Component';
import { Label } from '#engine/view/Label';
import { DataManager } from '#framework/core/legacy/data/DataManager';
import { HeartbeatManager } from '#framework/core/legacy/socket/HeartbeatManager';
import { WebSocketManager } from '#framework/core/legacy/socket/WebSocketManager';
import { program } from '#framework/core/program';
import { DebugUtil } from './DebugUtil';

/** Writes the socket's state, the player's ids and the frame figures into its label once a second. */
export class PerformanceUI extends Component {
  /**
   * Writes once before the timer's first tick, so the label has its text during the first second
   * too.
   */
  override start(): void {
    this._write();
    this.every(1, () => this._write());
  }

  private _write(): void {
    const { base } = program.getInstance(DataManager);
    this.node.ensure(Label).text = [
      socketState(),
      `用户ID: ${base?.userId || '未登录'}`,
      `游戏对局: ${base?.gameRoundId || '未设置'}`,
      '',
      `FPS: ${DebugUtil.getFPS().toFixed(0)}`,
      `Draw Calls: ${DebugUtil.getDrawCalls()}`,
      `Texture Memory: ${DebugUtil.getTextureMemory().toFixed(2)} MB`,
    ].join('\n');
  }
}

function socketState(): string {
  if (!program.getInstance(WebSocketManager).isConnected()) return 'Wss未连接';
  const { isStart, currentLatency, averageLatency } = program.getInstance(HeartbeatManager);
  return `Wss已连接\n${isStart ? `当前:${currentLatency} ms,平均:${averageLatency} ms` : '未开启心跳统计'}`;
}
