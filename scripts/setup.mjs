// Installs what start, build and test need and this machine lacks. Runs before anything is installed, so it
// uses nothing but Node.
import { execFileSync, spawnSync } from 'node:child_process';
import { existsSync, readFileSync } from 'node:fs';
import { dirname } from 'node:path';
import { fileURLToPath } from 'node:url';
import { findChromium } from '../apps/host/testing/findChromium.mjs';

process.chdir(dirname(dirname(fileURLToPath(import.meta.url))));

const run = (command, args, env = {}) =>
  execFileSync(command, args, { stdio: 'inherit', env: { ...process.env, ...env } });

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

const debianHas = (name) => spawnSync('dpkg-query', ['-W', name]).status === 0;

/** Chromium with Chinese letters and emoji, without which screenshots show empty boxes. */
function installBrowser() {
  const missing = [
    ...(findChromium() ? [] : ['chromium']),
    ...['fonts-noto-cjk', 'fonts-noto-color-emoji'].filter((name) => !debianHas(name)),
  ];
  if (missing.length === 0) return;
  console.log(`Installing ${missing.join(', ')} …`);
  const quietly = { DEBIAN_FRONTEND: 'noninteractive' };
  run('apt-get', ['update', '-qq'], quietly);
  run('apt-get', ['install', '-y', '-qq', '--no-install-recommends', ...missing], quietly);
}

if (packagesAreMissing()) {
  console.log('Installing packages …');
  // npm's own launcher is a script on Windows, which only a shell can run.
  execFileSync('npm ci --no-audit --no-fund', { stdio: 'inherit', shell: true });
}

if (process.argv.includes('--browser')) {
  if (existsSync('/etc/debian_version') && process.getuid?.() === 0) installBrowser();
  if (!findChromium()) {
    console.error(
      'The browser tests need Chromium or Chrome: please install one (or set CHROMIUM to its path).',
    );
    process.exit(1);
  }
}
