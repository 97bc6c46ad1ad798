// @vitest-environment node
import { readdirSync } from 'node:fs';
import { join, resolve, sep } from 'node:path';
import ts from 'typescript';
import { expect, test, vi } from 'vitest';

// The compiler reads the types of all packages, which takes minutes on a busy machine.
vi.setConfig({ testTimeout: 600_000 });

const PROJECT = join(import.meta.dirname, '../..');
const PHONE = /\.native\.tsx?$/;

/** Returns the compiler's errors for this text, as if it were a module in the project's root folder. */
function compilerErrors(text: string): string {
  const { config } = ts.readConfigFile(join(PROJECT, 'tsconfig.json'), ts.sys.readFile);
  const { options } = ts.parseJsonConfigFileContent({ ...config, include: [], files: [] }, ts.sys, PROJECT);
  const name = join(PROJECT, 'phoneVersions.ts');
  const host = ts.createCompilerHost(options);
  const { getSourceFile } = host;
  host.getSourceFile = (file, version, ...rest) =>
    resolve(file) === name ? ts.createSourceFile(file, text, version) : getSourceFile(file, version, ...rest);
  const program = ts.createProgram([name], options, host);
  return ts.formatDiagnostics(program.getSemanticDiagnostics(program.getSourceFile(name)), host);
}

test('every native module fits the types of its web version, which callers see', () => {
  const modules = readdirSync(join(PROJECT, 'src'), { recursive: true, encoding: 'utf8' })
    .filter((file) => PHONE.test(file))
    .map((file) => `./src/${file.replace(PHONE, '').replaceAll(sep, '/')}`);
  expect(modules).toContain('./src/platform/storage');

  const fits = (module: string) =>
    `((phone: typeof import('${module}.native')): typeof import('${module}') => phone);`;
  expect(compilerErrors(modules.map(fits).join('\n'))).toBe('');
});
