import './requireNode.mjs';
import { existsSync, readFileSync, rmSync } from 'node:fs';
import { join } from 'node:path';
import { bundleApp, PROJECT, runTool } from './commands.mjs';
import { installPackages } from './packages.mjs';

// Tests use the sample settings, even if `.env.local` exists.
process.loadEnvFile(join(PROJECT, '.env'));

const REPORTS = join(PROJECT, '.cache/reports');

/** Counts a whole check, such as the linter, as one test. */
const countAsOneTest = async (toolRun) => {
  const { ok, output } = await toolRun;
  return { passed: ok ? 1 : 0, failed: ok ? 0 : 1, output };
};

/** Counts the tests in the runner's report. If the runner crashed before writing one, that's one failure. */
async function countTests(toolRun, reportFile, readCounts) {
  const { ok, output } = await toolRun;
  if (!existsSync(reportFile)) return { passed: 0, failed: 1, output };
  const counts = readCounts(JSON.parse(readFileSync(reportFile, 'utf8')));
  // If a test file can't be loaded, the run fails without a failed test.
  return { ...counts, failed: ok ? counts.failed : Math.max(counts.failed, 1), output };
}

function runVitest(reportName, args = []) {
  const reportFile = join(REPORTS, `${reportName}.json`);
  const reporters = [
    '--silent=passed-only',
    '--reporter=dot',
    '--reporter=json',
    `--outputFile.json=${reportFile}`,
  ];
  return countTests(runTool('vitest/vitest.mjs', ['run', ...args, ...reporters]), reportFile, (counts) => ({
    passed: counts.numPassedTests,
    failed: counts.numFailedTests,
  }));
}

/** Returns the end-to-end tests that only passed on the second attempt, as lines of text. */
const findFlakyTests = ({ suites = [], specs = [] }) => [
  ...specs.flatMap(({ file, line, title, tests }) =>
    tests
      .filter(({ status }) => status === 'flaky')
      .map(({ projectName }) => `[${projectName}] ${file}:${line} ${title}`),
  ),
  ...suites.flatMap(findFlakyTests),
];

/** Prints the progress of the end-to-end tests every minute, because they take the longest. */
function startProgressReports() {
  let outputSoFar = '';
  const timer = setInterval(() => {
    const testCount = /Running (\d+) tests/.exec(outputSoFar)?.[1];
    // The runner prints a dot for each test that passes.
    const passedCount = outputSoFar.split('·').length - 1;
    if (testCount) console.log(`  ${passedCount} of ${testCount} end-to-end tests have passed ...`);
  }, 60_000);
  return { onOutput: (output) => (outputSoFar = output), stop: () => clearInterval(timer) };
}

async function runEndToEndTests() {
  const reportFile = join(REPORTS, 'e2e.json');
  const progressReports = startProgressReports();
  const toolRun = runTool(
    '@playwright/test/cli.js',
    ['test', '--config', 'e2e/playwright.config.ts', '--retries=1', '--reporter=dot,json'],
    { PLAYWRIGHT_JSON_OUTPUT_FILE: reportFile },
    progressReports.onOutput,
  ).finally(progressReports.stop);
  // A failed test runs again. If it passes the second time, it counts as flaky, not as failed.
  return countTests(toolRun, reportFile, ({ stats, suites }) => ({
    passed: stats.expected + stats.flaky,
    failed: stats.unexpected,
    flakyTests: findFlakyTests({ suites }),
  }));
}

const OTHER_CHECKS = {
  types: () => countAsOneTest(runTool('typescript/bin/tsc', ['--noEmit'])),
  lint: () => countAsOneTest(runTool('eslint/bin/eslint.js', ['.', '--max-warnings', '0'])),
  formatting: () =>
    countAsOneTest(runTool('prettier/bin/prettier.cjs', ['--check', '--log-level', 'warn', '.'])),
  'unit tests': () => runVitest('unit'),
  'Android bundle': () =>
    countAsOneTest(
      bundleApp(['export', '--platform', 'android', '--output-dir', join(PROJECT, '.cache/android')]),
    ),
  'Android and iOS': () => runVitest('phones', ['--config', 'phone-tests/vitest.config.ts']),
};

async function runCheck([name, check]) {
  const start = Date.now();
  const result = await check().catch((error) => ({ passed: 0, failed: 1, output: error.message }));
  const duration = `${Math.round((Date.now() - start) / 1000)} s`;
  if (result.failed) console.log(`\n✗ ${name} (${duration})\n\n${result.output.trim()}\n`);
  else console.log(`✓ ${name}${result.passed > 1 ? `, ${result.passed} tests` : ''} (${duration})`);
  for (const test of result.flakyTests ?? []) console.log(`  passed only on the second attempt: ${test}`);
  return result;
}

await installPackages();
console.log('Running seven checks. The end-to-end tests take about ten minutes on eight cores.');
rmSync(REPORTS, { recursive: true, force: true });
const endToEndTests = runCheck(['end-to-end tests', runEndToEndTests]);
// Run the other checks one after the other, to save memory.
const results = [];
for (const check of Object.entries(OTHER_CHECKS)) results.push(await runCheck(check));
results.push(await endToEndTests);
const sum = (field) => results.reduce((total, result) => total + result[field], 0);
console.log(`\n${sum('passed')} passed, ${sum('failed')} failed`);
process.exitCode = sum('failed') ? 1 : 0;
