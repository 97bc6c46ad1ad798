// @vitest-environment node
import { readdirSync } from 'node:fs';
import { join, resolve, sep } from 'node:path';
import ts from 'typescript';
import { expect, test, vi } from 'vitest';

// The compiler reads the types of all packages, which takes minutes on a busy machine.
vi.setConfig({ testTimeout: 600_000 });

const PROJECT = join(import.meta.dirname, '../..');
const NATIVE_FILE_EXTENSION = /\.native\.tsx?$/;

/** Compiles this text as a module in the project's root folder, and returns the errors. */
function getCompilerErrors(text: string): string {
  const { config } = ts.readConfigFile(join(PROJECT, 'tsconfig.json'), ts.sys.readFile);
  const { options } = ts.parseJsonConfigFileContent({ ...config, include: [], files: [] }, ts.sys, PROJECT);
  const filePath = join(PROJECT, 'phoneVersions.ts');
  const host = ts.createCompilerHost(options);
  const { getSourceFile } = host;
  host.getSourceFile = (file, version, ...args) =>
    resolve(file) === filePath
      ? ts.createSourceFile(file, text, version)
      : getSourceFile(file, version, ...args);
  const program = ts.createProgram([filePath], options, host);
  return ts.formatDiagnostics(program.getSemanticDiagnostics(program.getSourceFile(filePath)), host);
}

test('every module has the same types in its phone and browser versions', () => {
  const modules = readdirSync(join(PROJECT, 'src'), { recursive: true, encoding: 'utf8' })
    .filter((file) => NATIVE_FILE_EXTENSION.test(file))
    .map((file) => `./src/${file.replace(NATIVE_FILE_EXTENSION, '').replaceAll(sep, '/')}`);
  expect(modules).toContain('./src/platform/storage');

  const createTypeCheck = (module: string) =>
    `((phone: typeof import('${module}.native')): typeof import('${module}') => phone);`;
  expect(getCompilerErrors(modules.map(createTypeCheck).join('\n'))).toBe('');
});
