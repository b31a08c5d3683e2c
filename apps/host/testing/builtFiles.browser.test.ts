import { readdirSync, readFileSync, statSync } from 'node:fs';
import { parseSync, Visitor } from 'vite';
import { expect, test } from 'vitest';

// No browser is needed here, but the build is, which comes before the browser tests.
const files = readdirSync('dist', { recursive: true, encoding: 'utf8' })
  .map((name) => `dist/${name}`)
  .filter((file) => statSync(file).isFile());

test('only the page and the licences keep their names from build to build', () => {
  const unhashed = files.filter((file) => !/-[\w-]{8,10}\.\w+$/.test(file));
  expect(unhashed.filter((file) => !/(index\.html|licences\.md)$/.test(file))).toEqual([]);
});

test('no script, the libraries included, has syntax on which iOS 15.4 fails', () => {
  const scripts = files.filter((file) => file.endsWith('.js'));
  const found: string[] = [];
  for (const file of scripts) {
    const code = readFileSync(file, 'utf8');
    const note = ({ start }: { start: number }) =>
      void found.push(`${file}: ${code.slice(start, start + 60)}`);
    new Visitor({
      StaticBlock: note,
      Literal(literal) {
        if ('regex' in literal && /\(\?<[=!]/.test(literal.regex.pattern)) note(literal);
      },
    }).visit(parseSync(file, code).program);
  }
  expect(scripts).not.toEqual([]);
  expect(found).toEqual([]);
});
