import { dirname, relative, resolve, sep } from 'node:path';
import { PROJECT } from './commands.mjs';

/** The folders of src. Each may only import from itself and from the folders before it. */
const FOLDERS = [
  'constants',
  'theme',
  'utils',
  'platform',
  'api',
  'analytics',
  'store',
  'context-store',
  'account',
  'components',
  'scenes',
  'app',
];

const SOURCE_FOLDER = resolve(PROJECT, 'src');

/** Returns the folder and screen group of a file. For src/scenes/home/HomeScreen.tsx, they are "scenes" and "home". */
function locate(file) {
  const [folder, group, ...rest] = relative(SOURCE_FOLDER, file).split(sep);
  return {
    folder,
    level: FOLDERS.indexOf(folder),
    screenGroup: folder === 'scenes' && rest.length ? group : undefined,
  };
}

/** Even the first folders may check the platform. For example, sizes in src/theme differ between Android and iOS. */
const ALLOWED_EVERYWHERE = resolve(SOURCE_FOLDER, 'platform/platformName');

/** Returns why the import isn't allowed, or undefined if it is. */
function getErrorMessage(from, to) {
  if (to.level > from.level)
    return `src/${from.folder} must not import from src/${to.folder}. See "Source folders" in docs/architecture.md.`;
  if (from.screenGroup && to.screenGroup && from.screenGroup !== to.screenGroup) {
    return `src/scenes/${from.screenGroup} must not import from src/scenes/${to.screenGroup}. Open its pages by name, and move shared code to src/components.`;
  }
}

/** An ESLint rule for imports between the folders of src. docs/architecture.md explains what is allowed. */
export const folderImportsRule = {
  meta: { type: 'problem', schema: [] },
  create(context) {
    const from = locate(context.filename);
    if (from.level < 0) return {};

    const checkImport = ({ source }) => {
      if (typeof source?.value !== 'string' || !/^(@\/|\.)/.test(source.value)) return;
      const target = source.value.startsWith('@/')
        ? resolve(SOURCE_FOLDER, source.value.slice(2))
        : resolve(dirname(context.filename), source.value);
      if (target === ALLOWED_EVERYWHERE) return;
      const message = getErrorMessage(from, locate(target));
      if (message) context.report({ node: source, message });
    };
    return {
      ImportDeclaration: checkImport,
      ImportExpression: checkImport,
      ExportNamedDeclaration: checkImport,
      ExportAllDeclaration: checkImport,
      'CallExpression[callee.name="require"]': (node) => checkImport({ source: node.arguments[0] }),
    };
  },
};
