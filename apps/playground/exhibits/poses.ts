import { Component } from '#engine/scene/Component';
import { Game } from '#engine/scene/Game';
import type { NodeSpec } from '#engine/view/build';
import { Skeleton } from '#engine/view/Skeleton';

const path = 'playground/flower';

/** Interferes with each of its figures in one way. */
class Poses extends Component {
  override async onLoad(): Promise<void> {
    const figure = (name: string) => this.node.child(name)!.ensure(Skeleton);
    await Promise.all(this.node.children.map(({ name }) => figure(name).load(path)));
    if (!this.isValid) return;
    figure('HeldBone').holdBone('head', { x: 0, y: 130 });
    figure('OtherPicture').setSlotPicture('head', Game.running.assets.frame('common/heart'));
    figure('HeldPart').holdPart('light', null);
    figure('Halfway').play(figure('Halfway').animationOrFirst('dance'), true, 1);
  }
}

/** Skeletons with a held bone, another picture in a slot, a slot held empty, and a start in mid-animation. */
export default (): NodeSpec => ({
  name: 'Poses',
  size: [720, 240],
  graphics: (pen) => pen.box().fill('#35506b'),
  with: [Poses],
  children: ['HeldBone', 'OtherPicture', 'HeldPart', 'Halfway'].map((name, i) => ({
    name,
    x: 170 * i - 255,
    y: -90,
    skeleton: { path, animation: 'sway' },
  })),
});
