/*
 * Lays out the three notice popups: the building's description, the reminder and the mentor task
 * help. Each is a dimming mask under a panel that holds its parts from top to bottom, and the
 * popup class attached by with fills them at run time. The classes look nodes up by name, so a
 * name changed here has to change there as well.
 */
import type { NodeSpec } from '#engine/view/build';
import { icon, ink, mask, onTone, words } from '#framework/ui/kit/specs';
import { growingPanel, paragraph, scrollingText } from '#games/garden/buildings/growingPanel';
import { BROWN, greenButton, showcase } from '#games/garden/buildings/looks';
import { GardenBuildingDescPopup } from './GardenBuildingDescPopup';
import { GardenBuildReminderPopup } from './GardenBuildReminderPopup';
import { GardenMentorTaskHelpPopup, MENTOR_STEPS } from './GardenMentorTaskHelpPopup';

/**
 * The keys are the entries of MENTOR_STEPS. As step accepts only these keys, a new step without a
 * sign fails the type check.
 */
const STEP_SIGNS = { mic: 'mic', family: 'home', choose: 'people', graduate: 'tick' };

/**
 * Builds one step's card from its name and its index in MENTOR_STEPS. The name picks the sign and
 * the index the number: family at index 1 gives the node Step2 with the home sign, a gold 2, and
 * the labels Step2Title and Step2Desc, which the popup writes.
 */
const step = (name: keyof typeof STEP_SIGNS, i: number): NodeSpec => ({
  name: `Step${i + 1}`,
  size: [600, 132],
  sprite: 'common/card',
  children: [
    {
      name: 'Sign',
      x: -226,
      size: [92, 97],
      sprite: 'common/knob_blue',
      children: [
        { ...icon('Icon', `common/sign_${STEP_SIGNS[name]}`, 56), y: 3 },
        {
          ...icon('Number', 'common/knob_gold', 44),
          x: -38,
          y: 34,
          children: [{ name: 'Label', y: 1, label: onTone(`${i + 1}`, 'gold', 24) }],
        },
      ],
    },
    words(`Step${i + 1}Title`, [56, 24, 430, 44], 32, { color: BROWN, bold: true, align: 'left' }),
    words(`Step${i + 1}Desc`, [56, -22, 430, 38], 27, { color: ink.soft, align: 'left' }),
  ],
});

/**
 * Each key has to equal the prefabPath of the class in its with list.
 */
export const prefabs: Record<string, NodeSpec> = {
  'prefab/daduzaru/popup/buildingShop/innerDialog/GardenBuildingDescPopup': {
    name: 'GardenBuildingDescPopup',
    with: [GardenBuildingDescPopup],
    children: [
      mask(160),
      growingPanel('gold', [
        showcase(340),
        scrollingText('DescLabel', 96, 32),
        paragraph('UpgradeCondLabel', 28),
      ]),
    ],
  },
  'prefab/daduzaru/popup/plantArea/GardenBuildReminderPopup': {
    name: 'GardenBuildReminderPopup',
    with: [GardenBuildReminderPopup],
    children: [
      mask(120),
      growingPanel('pink', [
        showcase(300),
        paragraph('ContentLabel', 32),
        greenButton('ViewButton', 'ButtonLabel'),
      ]),
    ],
  },
  'prefab/daduzaru/popup/buildingShop/innerDialog/MentorTaskHelpPopup': {
    name: 'GardenMentorTaskHelpPopup',
    with: [GardenMentorTaskHelpPopup],
    children: [
      mask(150),
      growingPanel('blue', [...MENTOR_STEPS.map(step), greenButton('GoRoomButton', 'GoRoomLabel')]),
    ],
  },
};
