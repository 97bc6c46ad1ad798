// Import this first, so that old versions of Node.js print this message instead of an unclear error. Modules that they
// can't load must be imported later, with `import()`.
const [major, minor] = process.versions.node.split('.').map(Number);
if (major < 20 || (major === 20 && minor < 19)) {
  console.error(`Strimzo needs Node.js 20.19 or later, but this is ${process.versions.node}.`);
  process.exit(1);
}
