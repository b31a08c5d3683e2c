import { beforeEach, expect, test, vi } from 'vitest';
import { BaseModel } from '#framework/core/BaseModel';
import { DataCenter, type DataCenterOf } from '#framework/core/DataCenter';
import { GFM } from '#framework/core/GFM';
import type { Fields } from '#framework/core/helpers/record';

class Model extends BaseModel<{ 'model:updated': [user: unknown] }> {
  user: unknown = null;

  updateFromServer(record: Fields): void {
    this.updateProperties(record);
    this.notify('model:updated', this.user);
  }

  reset(): void {
    this.updateFromServer({ user: 'nobody' });
  }
}

const models = { player: Model, config: Model, cook: Model };
let center: DataCenterOf<typeof models>;
let heard: unknown[];

beforeEach(() => {
  GFM.reset({ models, userModel: 'player', lastingModels: ['config'], timedModels: ['cook'] });
  center = DataCenter.instance as typeof center;
  heard = [];
  for (const key of ['player', 'config', 'cook'] as const)
    center[key].on('model:updated', (user) => heard.push([key, user]));
  for (const event of ['datacenter:initialized', 'datacenter:reset'] as const)
    center.event.on(event, () => heard.push(event));
});

test.each([
  [{ userData: { nickname: 'Mia' } }, [['player', { nickname: 'Mia' }]]],
  [{ userData: {} }, []],
  [undefined, []],
])('starting with %j tells %j, before it yields', (options, told) => {
  void center.init(options);
  expect(heard).toEqual([...told, 'datacenter:initialized']);
});

test('a reset winds down the models with timers and replaces all that are not meant to last', () => {
  const { player, config, cook } = center;
  center.reset();
  expect([center.player === player, center.config === config, center.cook === cook]).toEqual([
    false,
    true,
    false,
  ]);
  center.player.updateFromServer({ user: 'unheard', unknown: 1 });
  expect(heard).toEqual([['cook', 'nobody'], 'datacenter:reset']);
  expect(center.player).not.toHaveProperty('unknown');
});

test('a listener is removed only with the target that it came with', () => {
  const [listener, target] = [vi.fn(), {}];
  center.listenModel(center.cook, 'model:updated', listener, target);
  for (const other of [{}, target]) {
    center.unlistenModel(center.cook, 'model:updated', listener, other);
    center.cook.reset();
  }
  expect(listener).toHaveBeenCalledOnce();
});
