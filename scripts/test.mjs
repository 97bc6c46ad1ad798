import './requireNode.mjs';
import { existsSync, readFileSync, rmSync } from 'node:fs';
import { join } from 'node:path';
import { PROJECT, QUIET_EXPO, runTool } from './commands.mjs';
import { installPackages } from './packages.mjs';

// The sample settings, whatever .env.local says.
process.loadEnvFile(join(PROJECT, '.env'));

const REPORTS = join(PROJECT, '.cache/reports');

/** A check that passes or fails as a whole. */
const one = async (running) => {
  const { ok, output } = await running;
  return { passed: ok ? 1 : 0, failed: ok ? 0 : 1, output };
};

/** Many tests, counted from the runner's report. If it crashes early, there is none. */
async function many(running, reportFile, countsOf) {
  const { ok, output } = await running;
  if (!existsSync(reportFile)) return { passed: 0, failed: 1, output };
  const counts = countsOf(JSON.parse(readFileSync(reportFile, 'utf8')));
  // A file that can't be loaded fails without a failed test.
  return { ...counts, failed: ok ? counts.failed : Math.max(counts.failed, 1), output };
}

function vitest(name, args = []) {
  const report = join(REPORTS, `${name}.json`);
  const reporters = [
    '--silent=passed-only',
    '--reporter=dot',
    '--reporter=json',
    `--outputFile.json=${report}`,
  ];
  return many(runTool('vitest/vitest.mjs', ['run', ...args, ...reporters]), report, (counts) => ({
    passed: counts.numPassedTests,
    failed: counts.numFailedTests,
  }));
}

/** Returns the end-to-end tests that only passed on the second try. The report nests them like their files. */
const secondTries = ({ suites = [], specs = [] }) => [
  ...specs.flatMap(({ file, line, title, tests }) =>
    tests
      .filter(({ status }) => status === 'flaky')
      .map(({ projectName }) => `[${projectName}] ${file}:${line} ${title}`),
  ),
  ...suites.flatMap(secondTries),
];

/** Reports the progress of the end-to-end tests every minute. Their runner prints a dot for each pass. */
function tellProgress() {
  let printed = '';
  const timer = setInterval(() => {
    const all = /Running (\d+) tests/.exec(printed)?.[1];
    if (all) console.log(`  ${printed.split('·').length - 1} of ${all} end-to-end tests have passed ...`);
  }, 60_000);
  return { hear: (output) => (printed = output), end: () => clearInterval(timer) };
}

async function endToEndTests() {
  const report = join(REPORTS, 'e2e.json');
  const progress = tellProgress();
  const running = runTool(
    '@playwright/test/cli.js',
    ['test', '--config', 'e2e/playwright.config.ts', '--reporter=dot,json'],
    { PLAYWRIGHT_JSON_OUTPUT_FILE: report },
    progress.hear,
  ).finally(progress.end);
  // On CI, a test may be tried twice, and counts as passed if the second try succeeds.
  return many(running, report, ({ stats, suites }) => ({
    passed: stats.expected + stats.flaky,
    failed: stats.unexpected,
    unsteady: secondTries({ suites }),
  }));
}

const CHECKS = {
  types: () => one(runTool('typescript/bin/tsc', ['--noEmit'])),
  lint: () => one(runTool('eslint/bin/eslint.js', ['.', '--max-warnings', '0'])),
  formatting: () => one(runTool('prettier/bin/prettier.cjs', ['--check', '--log-level', 'warn', '.'])),
  'logic tests': () => vitest('logic'),
  'end-to-end tests': endToEndTests,
  'Android and iOS': () => vitest('phones', ['--config', 'phone-tests/vitest.config.ts']),
  'Android bundle': () =>
    one(
      runTool(
        'expo/bin/cli',
        ['export', '--platform', 'android', '--output-dir', join(PROJECT, '.cache/android')],
        QUIET_EXPO,
      ),
    ),
};

async function runCheck([name, check]) {
  const start = Date.now();
  const result = await check().catch((error) => ({ passed: 0, failed: 1, output: error.message }));
  const seconds = `${Math.round((Date.now() - start) / 1000)} s`;
  if (result.failed) console.log(`\n✗ ${name} (${seconds})\n\n${result.output.trim()}\n`);
  else console.log(`✓ ${name}${result.passed > 1 ? `, ${result.passed} tests` : ''} (${seconds})`);
  for (const test of result.unsteady ?? []) console.log(`  passed only on the second try: ${test}`);
  return result;
}

await installPackages();
console.log('Seven checks run side by side. The end-to-end tests take some ten minutes on eight cores.');
rmSync(REPORTS, { recursive: true, force: true });
const results = await Promise.all(Object.entries(CHECKS).map(runCheck));
const sum = (outcome) => results.reduce((total, result) => total + result[outcome], 0);
console.log(`\n${sum('passed')} passed, ${sum('failed')} failed`);
process.exitCode = sum('failed') ? 1 : 0;
