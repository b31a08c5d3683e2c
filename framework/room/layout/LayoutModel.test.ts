/*
 * Takes one LayoutModel through a chain of changes and compares the events that each sets off. The
 * steps build on the state left by those before, so their order matters.
 */
import { expect, test } from 'vitest';
import { LAYOUT_EVENT, LayoutModel, SHEET_TAB_EVENT } from './LayoutModel';

test('tells its listeners of changes only', () => {
  const model = new LayoutModel();
  let told: string[] = [];
  for (const event of [LAYOUT_EVENT, SHEET_TAB_EVENT]) model.on(event, () => told.push(event));
  // The inset is rounded: 333.6 becomes 334 and tells, 334.2 is 334 again and doesn't. With false,
  // the mode changes but the draft height of 500 stays.
  const steps: [() => void, string[]][] = [
    [() => model.setLayoutMode('half'), []],
    [() => model.setDraftSheetHeight(500), [LAYOUT_EVENT]],
    [() => model.setLayoutMode('full', false), [LAYOUT_EVENT]],
    [() => model.setKeyboardInset(333.6), [LAYOUT_EVENT]],
    [() => model.setKeyboardInset(334.2), []],
    [() => model.setContentTab('fish', false), []],
    [() => model.setContentTab('family'), [SHEET_TAB_EVENT]],
    [() => model.updateFromServer(null), []],
    [() => model.updateFromServer({ layoutMode: 'full', contentTab: 'fish' }), [LAYOUT_EVENT, LAYOUT_EVENT]],
  ];
  for (const [step, expected] of steps) {
    told = [];
    step();
    expect(told).toEqual(expected);
  }
  expect(model).toMatchObject({
    layoutMode: 'full',
    contentTab: 'fish',
    draftSheetHeight: 500,
    keyboardInset: 334,
  });
  // The mode is full already, yet setting it without the false still clears the draft.
  model.setLayoutMode('full');
  expect(model.draftSheetHeight).toBeNull();
  told = [];
  model.reset();
  expect(model).toMatchObject({ layoutMode: 'half', contentTab: 'family', keyboardInset: 0 });
  expect(told).toEqual([LAYOUT_EVENT, SHEET_TAB_EVENT]);
});
