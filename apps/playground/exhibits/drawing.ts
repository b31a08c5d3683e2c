/*
 * Draws a row of filled shapes above a row of arcs, lines and see-through ones, in one chain on a
 * single pen. A fill or stroke follows the shape that it colours, so the order of the calls
 * matters. The node has no children and keeps no state.
 */
import type { NodeSpec } from '#engine/view/build';

const SKY = ['#ffb3d1', '#ff5c93', '#c22763'];

export default function drawing(): NodeSpec {
  return {
    name: 'Drawing',
    size: [720, 260],
    graphics: (pen) =>
      pen
        .rect(-350, 20, 100, 100)
        .fill('#7bc96f')
        .stroke('#3f8f3a', 4)
        .rect(-230, 20, 100, 100, 24)
        .fill(SKY)
        .stroke('#ffffff', 4)
        .circle(-60, 70, 50)
        .fill({ across: ['#fff3b0', '#ff9d2e'] })
        .ellipse(70, 70, 60, 35)
        .fill('#4f8ef7', 128)
        .stroke('#1d4fa8', 1)
        .polygon(150, 20, 250, 20, 250, 120, 200, 60, 150, 120)
        .fill('#9063d6')
        .polygon(270, 70, 310, 120, 350, 70, 310, 20)
        .fill('#ff7f50')
        .stroke('#7a2f13', 3)
        .arc(-300, -60, 40, 90, -200)
        .stroke('#f2b134', 12)
        .line(-230, -100, -180, -20, -130, -100, -80, -20)
        .stroke('#2f6fb3', 10)
        .line(-50, -100, 50, -90)
        .stroke('#333333', 1)
        .line(-50, -80, 50, -70)
        .stroke('#333333', 0.3)
        .rect(80, -90, 150, 60, 99)
        .fill('#000000', 100)
        .circle(300, -60, 40)
        .stroke(SKY, 8),
  };
}
