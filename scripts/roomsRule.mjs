import { dirname, relative, resolve, sep } from 'node:path';
import { PROJECT } from './commands.mjs';

/** From the bottom up: a room may import the rooms before it, but none after it. */
const ROOMS = [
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

const SOURCES = resolve(PROJECT, 'src');

/** "src/scenes/home/HomeScreen.tsx" is in the room "scenes", and there in the family "home". */
function placeOf(file) {
  const [room, family, ...rest] = relative(SOURCES, file).split(sep);
  return { room, level: ROOMS.indexOf(room), family: room === 'scenes' && rest.length ? family : undefined };
}

/** Sizes, texts and tables differ between Android and iOS, so every room may ask which one this is. */
const EVERYONE_MAY_ASK = resolve(SOURCES, 'platform/platformName');

function complaint(from, to) {
  if (to.level > from.level)
    return `src/${from.room} must not import src/${to.room}, which builds on it (docs/architecture.md).`;
  if (from.family && to.family && from.family !== to.family) {
    return `Families of screens meet through navigation: "${from.family}" must not import "${to.family}".`;
  }
}

/** ESLint rule: imports between the folders of src go in one direction only. */
export const roomsRule = {
  meta: { type: 'problem', schema: [] },
  create(context) {
    const from = placeOf(context.filename);
    if (from.level < 0) return {};

    const check = ({ source }) => {
      if (typeof source?.value !== 'string' || !/^(@\/|\.)/.test(source.value)) return;
      const target = source.value.startsWith('@/')
        ? resolve(SOURCES, source.value.slice(2))
        : resolve(dirname(context.filename), source.value);
      if (target === EVERYONE_MAY_ASK) return;
      const message = complaint(from, placeOf(target));
      if (message) context.report({ node: source, message });
    };
    return {
      ImportDeclaration: check,
      ImportExpression: check,
      ExportNamedDeclaration: check,
      ExportAllDeclaration: check,
      'CallExpression[callee.name="require"]': (call) => check({ source: call.arguments[0] }),
    };
  },
};
