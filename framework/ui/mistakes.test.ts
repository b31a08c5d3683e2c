import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { Component } from '#engine/scene/Component';
import { TestGame } from '#engine/testing/TestGame';
import { build, component, type NodeSpec } from '#engine/view/build';
import { ListView } from '#engine/view/ListView';
import { captureConsole } from '#framework/bridge/hostFixture';
import { BaseModel } from '#framework/core/BaseModel';
import type { EventManager } from '#framework/core/EventManager';
import { startProgram } from '#framework/core/program';
import { BasePopup } from './BasePopup';
import { takeMissingNodes } from './failOnMissingNodes';
import { type NodeName, optional } from './nodeIn';
import { onTap } from './onTap';
import { PopupQueue } from './PopupQueue';
import { setShown } from './setShown';
import { UIManager } from './UIManager';
import { write } from './write';

class TicketPopup extends BasePopup {
  override onOpen(data: { price: number }): Promise<void> {
    return super.onOpen(data);
  }

  bind(name: NodeName): void {
    this.onTap(name, () => {});
  }
}

declare module '#framework/ui/screens' {
  interface Screens {
    TicketPopup: TicketPopup;
  }
}

declare module '#framework/core/EventManager' {
  interface BusEvents {
    'ticket:sold': { price: number };
  }
}

let game: TestGame;
let written: () => string;
beforeEach(() => {
  written = captureConsole();
  startProgram();
  game = new TestGame();
});
afterEach(() => {
  game.dispose();
  vi.restoreAllMocks();
});

/** Never run: `npm run check` fails if the compiler accepts one of the marked lines. */
async function _refusedByTheCompiler(ui: UIManager, bus: EventManager, owner: Component): Promise<NodeSpec> {
  (await ui.open('TicketPopup', { price: 3 })).bind('Price');
  // @ts-expect-error a misspelt screen
  await ui.open('TiketPopup', { price: 3 });
  // @ts-expect-error a misspelt screen
  ui.isOpen('TiketPopup');
  // @ts-expect-error open data of the wrong type
  await ui.open('TicketPopup', { price: '3' });
  // @ts-expect-error open data left out
  await ui.open(TicketPopup);
  // @ts-expect-error open data with a misspelt field
  PopupQueue.enqueue('TicketPopup', { prize: 3 });

  const model = new BaseModel<{ sold: [price: number] }>();
  model.notify('sold', 3);
  // @ts-expect-error a wrong payload
  model.notify('sold', '3');
  // @ts-expect-error a misspelt event
  owner.listen(model, 'solt', () => {});
  // @ts-expect-error a listener for another payload
  owner.listen(model, 'sold', (_price: string) => {});

  bus.emit('ticket:sold', { price: 3 });
  owner.listen(bus, 'ticket:sold', ({ price }) => price.toFixed());
  // @ts-expect-error a wrong payload
  bus.emit('ticket:sold', { price: '3' });
  // @ts-expect-error a payload left out
  bus.emit('ticket:sold');
  // @ts-expect-error a listener for another payload
  bus.on('ticket:sold', (_price: number) => {});
  // @ts-expect-error a message of the host taken on trust
  owner.listen(bus, 'PL_Message', (_data: { id: number }) => {});

  return {
    name: 'List',
    with: [
      component(ListView, { columns: 3 }),
      // @ts-expect-error a wrong value
      component(ListView, { columns: '3' }),
      // @ts-expect-error a misspelt field
      component(ListView, { colums: 3 }),
      // @ts-expect-error values that go round the check
      { type: ListView, values: { columns: '3' } },
    ],
  };
}

test.each<[string, (popup: TicketPopup, name: NodeName) => void]>([
  ['write', ({ node }, name) => write(node, name, 3)],
  ['setShown', ({ node }, name) => setShown(node, name, true)],
  ['onTap', (popup, name) => popup.bind(name)],
])('%s warns of a node that it does not find, unless that is optional', (_, use) => {
  const popup = build({ name: 'Ticket', children: [{ name: 'Price', label: '' }] }).addComponent(TicketPopup);
  use(popup, 'Price');
  use(popup, optional('Prise'));
  expect([written(), takeMissingNodes()]).toEqual(['', []]);
  use(popup, 'Prise');
  const warning = '[UI] "Ticket" has no node "Prise"';
  expect([written(), takeMissingNodes()]).toEqual([warning, [warning]]);
});

test('words for a node without a label, and a tap on no node, warn too; but not once the screen is gone', () => {
  const node = build({ name: 'Ticket', children: [{ name: 'Price' }] });
  write(node, 'Price', 3);
  onTap(node.addComponent(Component), node.find('Buy'), () => {});
  expect(takeMissingNodes()).toHaveLength(2);
  node.destroy();
  write(node, 'Price', 3);
  expect(takeMissingNodes()).toEqual([]);
});

test.fails('a missing node fails the test that met it, although the console is silenced', () => {
  write(build({ name: 'Ticket' }), 'Prise', 3);
});

test('a screen that this game does not have is not open, and only opening it is an error', async () => {
  const ui = new UIManager(game.root);
  ui.cancelPendingOpens('TicketPopup');
  expect([ui.isOpen('TicketPopup'), ui.getUI('TicketPopup')]).toEqual([false, null]);
  await expect(ui.open('TicketPopup', { price: 3 })).rejects.toThrow('Unknown screen TicketPopup');
});
