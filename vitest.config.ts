import { defineConfig } from 'vitest/config'

const common = { extends: './vite.config.ts', root: '.' } as const

/** A busy machine may need more than the usual second to answer, to take a file or to draw. */
const patient = { poll: { timeout: 15_000 } }

export default defineConfig({
  test: {
    reporters: ['default', './scripts/tally.ts'],
    projects: [
      {
        ...common,
        test: {
          name: 'unit',
          include: ['{contract,ui,host,shell,service}/**/*.test.ts'],
          globalSetup: './service/samples/shared-folder.ts',
          testTimeout: 30_000,
          hookTimeout: 60_000,
          expect: patient,
          // Components bring the style sheets of the standard controls, which Node can't load by itself.
          server: { deps: { inline: [/element-plus.*(style|theme-chalk)/] } },
        },
      },
      {
        ...common,
        test: {
          name: 'e2e',
          include: ['e2e/**/*.test.ts'],
          globalSetup: './e2e/setup.ts',
          // Each test file has a browser and a service of its own. In CI nobody waits, so fewer run at once, and each has more of the machine.
          maxWorkers: process.env.CI ? 3 : 6,
          sequence: { groupOrder: 1 },
          testTimeout: 120_000,
          hookTimeout: 60_000,
          expect: patient,
        },
      },
    ],
  },
})
