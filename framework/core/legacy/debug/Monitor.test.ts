import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { captureConsole } from '#framework/bridge/hostFixture';
import { GFM } from '#framework/core/GFM';
import { Monitor, monitorException, monitorExecutionTime } from './Monitor';

let reports: [string, unknown][];
let written: () => string;
beforeEach(() => {
  vi.useFakeTimers();
  written = captureConsole();
  reports = [];
  const reporter = {
    reportName: 'Lunthar',
    // JSON texts are parsed, so the tests compare facts and don't depend on the order of keys.
    reportError: (text: string, name = '') =>
      reports.push([name, text.startsWith('{') ? JSON.parse(text) : text]),
  };
  GFM.reset({ createReporter: () => reporter });
});
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

class Shop {
  rate = 2;
  price(count: number, ..._more: string[]): number {
    if (count < 0) throw new Error('No count');
    return count * this.rate;
  }
  async buy(ms: number): Promise<string> {
    await new Promise((resolve) => setTimeout(resolve, ms));
    if (ms === 0) throw new Error('Later');
    return 'done';
  }
}

test('reports what a method throws at once, and lets later failures pass', async () => {
  // The wrapper sits on the prototype and stays there for the later tests of this file.
  monitorException(Shop.prototype, 'price');
  monitorException(Shop.prototype, 'buy');
  const shop = new Shop();
  // The result 6 needs rate from the instance, which shows that the wrapper passes "this" on.
  expect([shop.price(3), shop.price(-1, 'a')]).toEqual([6, undefined]);
  const facts = { class: 'Shop', method: 'price', args: '-1,a', error: 'Error: No count' };
  expect(reports).toEqual([['Lunthar:vantor_execute_exception_test', facts]]);
  // The expectation is attached before the timers run, so that the rejection already has a handler
  // when it comes.
  const failing = expect(shop.buy(0)).rejects.toThrow('Later');
  await vi.runAllTimersAsync();
  await failing;
  expect(reports).toHaveLength(1);
});

test('reports long runs', async () => {
  const shop = new Shop();
  // Wraps this one instance; the prototype's method remains as it was.
  monitorExecutionTime(shop, 'buy', 'Buying');
  // 999 ms is just under the limit and 1000 ms meets it, so one report is expected.
  const results = Promise.all([shop.buy(999), shop.buy(1000)]);
  await vi.runAllTimersAsync();
  expect(await results).toEqual(['done', 'done']);
  const facts = { message: 'Buying', class: 'Shop', method: 'buy', args: '1000', time: 1000 };
  expect(reports).toEqual([['Lunthar:vantor_execute_time_test', facts]]);
});

test('reports long spans, from their first start', () => {
  const monitor = new Monitor();
  monitor.time('load', 300);
  vi.advanceTimersByTime(200);
  // This start is refused and the first one stands: 200 ms and the next 100 ms make 300, which
  // reaches the threshold.
  monitor.time('load', 300);
  expect(written()).toContain('Monitor Time already exists for message: load');
  vi.advanceTimersByTime(100);
  monitor.timeEnd('load');
  expect(reports.at(-1)).toEqual(['Lunthar:vantor_check_time-load_test', { message: 'load', time: 300 }]);
  monitor.timeEnd('load');
  expect(written()).toContain('Monitor Time does not exist for message: load');
  monitor.time('load', 300);
  vi.advanceTimersByTime(299);
  const before = reports.length;
  monitor.timeEnd('load');
  expect(reports).toHaveLength(before);
});
