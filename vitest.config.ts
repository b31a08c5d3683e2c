import { defineConfig } from 'vitest/config';

export default defineConfig({
  test: {
    // A game's page takes it for no error either (see `CancelledWork`).
    onUnhandledError: ({ name }) => name !== 'UIOpenCancelledError',
    projects: [
      {
        test: {
          name: 'node',
          // Loading the modules anew for each file would take most of the time.
          isolate: false,
          restoreMocks: true,
          unstubGlobals: true,
          // Whole games share the machine with other work.
          testTimeout: 30_000,
          // In a fresh checkout, the first boot of a game also makes its art.
          hookTimeout: 60_000,
          setupFiles: ['framework/core/freshPageFixture.ts', 'framework/ui/failOnMissingNodes.ts'],
          include: ['**/*.test.ts'],
          exclude: ['**/*.browser.test.ts', '**/node_modules/**', 'dist/**'],
        },
      },
      {
        test: {
          name: 'browser',
          globalSetup: 'apps/host/testing/testBuild.ts',
          // Files that run one after the other share a browser and what they have loaded.
          isolate: false,
          include: ['**/*.browser.test.ts'],
          exclude: ['**/node_modules/**', 'dist/**'],
          // Only a hang should meet these limits, never a busy machine.
          testTimeout: 180_000,
          hookTimeout: 180_000,
          // Each has a browser of its own, which takes more than one core.
          maxWorkers: '50%',
          sequence: { groupOrder: 1 },
          expect: { poll: { timeout: 30_000 } },
        },
      },
    ],
  },
});
