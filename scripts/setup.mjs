// Installs what start, build and test need and this machine lacks. Runs before anything is installed, so it
// uses nothing but Node.
import { execFileSync, spawnSync } from 'node:child_process';
import { existsSync, readFileSync } from 'node:fs';
import { dirname } from 'node:path';
import { fileURLToPath } from 'node:url';
import { findChromium } from '../apps/host/testing/findChromium.mjs';

process.chdir(dirname(dirname(fileURLToPath(import.meta.url))));

const apt = (...args) =>
  spawnSync('apt-get', ['-qq', ...args], {
    stdio: 'inherit',
    env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' },
  }).status === 0;

/** Compares versions, not dates: a fresh checkout gives the lock file a new date. */
function packagesAreMissing() {
  const installedList = 'node_modules/.package-lock.json';
  if (!existsSync(installedList)) return true;
  const packagesOf = (file) => JSON.parse(readFileSync(file, 'utf8')).packages;
  const installed = packagesOf(installedList);
  return Object.entries(packagesOf('package-lock.json')).some(
    ([path, wanted]) => path && !wanted.optional && installed[path]?.version !== wanted.version,
  );
}

/** Without Chinese, Arabic and emoji letters, the browser shows and measures empty boxes. */
const FONTS = ['fonts-noto-cjk', 'fonts-dejavu-core', 'fonts-noto-color-emoji'];

const debianHas = (name) =>
  String(spawnSync('dpkg-query', ['--status', name]).stdout).includes('ok installed');

function giveUp(advice) {
  console.error(advice);
  process.exit(1);
}

function installBrowserOnDebian() {
  const missing = [...(findChromium() ? [] : ['chromium']), ...FONTS.filter((name) => !debianHas(name))];
  if (missing.length === 0) return;
  const advice = `The browser tests need: sudo apt-get install ${missing.join(' ')}`;
  if (process.getuid() !== 0) {
    // The tests can do without the fonts; only their screenshots suffer.
    if (findChromium()) console.warn(advice);
    else giveUp(advice);
    return;
  }
  console.log(`Installing ${missing.join(', ')} …`);
  // One source that doesn't answer needn't be the one that has these packages.
  apt('update');
  if (!apt('install', '-y', '--no-install-recommends', ...missing)) giveUp(advice);
}

const [major, minor] = process.versions.node.split('.').map(Number);
if (major < 20 || (major === 20 && minor < 19))
  giveUp(`Node 20.19 or newer is needed; this is ${process.version}.`);

if (packagesAreMissing()) {
  console.log('Installing packages …');
  // npm's own launcher is a script on Windows, which only a shell can run.
  execFileSync('npm ci --include=dev --no-audit --no-fund', { stdio: 'inherit', shell: true });
}

if (process.argv.includes('--browser')) {
  if (existsSync('/etc/debian_version')) installBrowserOnDebian();
  if (!findChromium())
    giveUp('The browser tests need Chromium or Chrome: please install one (or set CHROMIUM to its path).');
}
