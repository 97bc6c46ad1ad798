import { readFileSync } from 'node:fs';
// Importing `availableParallelism` by name would fail in old versions of Node.js, before `requireNode.mjs` runs.
import os from 'node:os';

/** Returns the content of a file in which Linux stores a container's limits, or '' if there is none. */
function readLimit(name) {
  try {
    return readFileSync(`/sys/fs/cgroup/${name}`, 'utf8').trim();
  } catch (_noSuchLimit) {
    return '';
  }
}

/** Containers can limit the CPU time without hiding any cores. Newer versions of Node.js take that into account. */
function getContainerLimit() {
  const limit =
    readLimit('cpu.max') || `${readLimit('cpu/cpu.cfs_quota_us')} ${readLimit('cpu/cpu.cfs_period_us')}`;
  const [quota, period] = limit.split(' ').map(Number);
  return quota > 0 && period > 0 ? Math.ceil(quota / period) : Infinity;
}

/** How many cores this process can use. */
export const coreCount = Math.min(os.availableParallelism(), getContainerLimit());
