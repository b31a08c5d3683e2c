/*
 * Gathers the older managers and helpers into one object that is handed to `GFM`, as the tests do
 * with `GFM.reset({ legacyServices })`. The keys are what callers write after `GFM.`, and several
 * differ from the class names, so renaming a key breaks its callers while renaming a class
 * doesn't.
 */
import { DataManager } from './data/DataManager';
import { Monitor } from './debug/Monitor';
import { PerformanceManager } from './debug/PerformanceManager';
import { LegacyAudioManager } from './LegacyAudioManager';
import { LegacyResManager } from './LegacyResManager';
import { LanguageManager } from './lang/LanguageManager';
import { NativeManager } from './native/NativeManager';
import { HeartbeatManager } from './socket/HeartbeatManager';
import { WebSocketManager } from './socket/WebSocketManager';
import { TimeUtil2 } from './TimeUtil2';
import { UIManager } from './ui/UIManager';
import { GameTools } from './utils/GameTools';
import { PoolManager } from './utils/PoolManager';
import { SeededRandom } from './utils/SeededRandom';
import { VantorUtil } from './utils/VantorUtil';

/** The older managers and helpers, by their names on `GFM`. Only a game whose profile brings them downloads them. */
export const legacyServices = {
  ResMgr: LegacyResManager,
  AudioMgr: LegacyAudioManager,
  SocketMgr: WebSocketManager,
  HeartBeatMgr: HeartbeatManager,
  NativeMgr: NativeManager,
  DataMgr: DataManager,
  PoolMgr: PoolManager,
  RandomUtil: SeededRandom,
  UIMgr: UIManager,
  LangMgr: LanguageManager,
  PreformanceMgr: PerformanceManager,
  Monitor,
  TimeUtil: TimeUtil2,
  VantorUtil,
  GameTools,
};

/**
 * Derived from the object, so an entry added there is typed too. A class such as `LanguageManager`
 * appears as its constructor, not as an instance.
 */
export type LegacyServices = typeof legacyServices;
