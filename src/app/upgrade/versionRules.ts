import { FORCE_UPGRADE_TYPES } from '@/constants/forceUpgrade';
import { record, text, type ValueOf } from '@/constants/shapes';

export const versionRule = record({ version: text, type: text, message: text });
export type VersionRule = ValueOf<typeof versionRule>;

export type UpgradeDemand = { kind: 'forced' | 'optional'; message?: string };

/** Returns 1, 0 or -1 if the installed version is newer, the same or older, or undefined if that's unclear. */
export function compareVersions(installed: string, other: string): 1 | 0 | -1 | undefined {
  const others = other.split('.');
  for (const [position, segment] of installed.split('.').entries()) {
    const ours = parseInt(segment, 10);
    const theirs = parseInt(others[position] ?? '', 10);
    if (ours > theirs || Number.isNaN(theirs)) return 1;
    if (ours < theirs) return -1;
  }
  return installed === other ? 0 : undefined;
}

const DEMANDS: Record<string, { kind: UpgradeDemand['kind']; expectedComparison: 0 | -1 }> = {
  [FORCE_UPGRADE_TYPES.SPECIFIC_VERSIOM]: { kind: 'forced', expectedComparison: 0 },
  [FORCE_UPGRADE_TYPES.MINIMUN_VERSION]: { kind: 'forced', expectedComparison: -1 },
  [FORCE_UPGRADE_TYPES.UPGRADE]: { kind: 'optional', expectedComparison: -1 },
};

/** Returns what a server rule demands of the installed version, if anything. */
export function getUpgradeDemand(rule: VersionRule, installed: string): UpgradeDemand | undefined {
  const demand = DEMANDS[rule.type ?? ''];
  if (!demand || !rule.version) return undefined;
  return compareVersions(installed, rule.version) === demand.expectedComparison
    ? { kind: demand.kind, message: rule.message }
    : undefined;
}
