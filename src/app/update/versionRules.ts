import { FORCE_UPGRADE_TYPES } from '@/constants/forceUpgrade';
import { record, text, type ValueOf } from '@/constants/shapes';

export const versionRule = record({ version: text, type: text, message: text });
export type VersionRule = ValueOf<typeof versionRule>;

export type RequestedUpdate = { kind: 'forced' | 'optional'; message?: string };

/**
 * Returns 1, 0 or -1 if the installed version is newer, the same or older. Returns undefined if that's unclear, as when
 * 3.1 is installed and the other version is 3.1.0.
 */
export function compareVersions(installed: string, other: string): 1 | 0 | -1 | undefined {
  const otherSegments = other.split('.');
  for (const [index, segment] of installed.split('.').entries()) {
    const installedNumber = parseInt(segment, 10);
    const otherNumber = parseInt(otherSegments[index] ?? '', 10);
    if (installedNumber > otherNumber || Number.isNaN(otherNumber)) return 1;
    if (installedNumber < otherNumber) return -1;
  }
  return installed === other ? 0 : undefined;
}

const UPDATE_TYPES: Record<string, { kind: RequestedUpdate['kind']; expectedComparison: 0 | -1 }> = {
  [FORCE_UPGRADE_TYPES.SPECIFIC_VERSIOM]: { kind: 'forced', expectedComparison: 0 },
  [FORCE_UPGRADE_TYPES.MINIMUN_VERSION]: { kind: 'forced', expectedComparison: -1 },
  [FORCE_UPGRADE_TYPES.UPGRADE]: { kind: 'optional', expectedComparison: -1 },
};

export function getRequestedUpdate(rule: VersionRule, installed: string): RequestedUpdate | undefined {
  const updateType = UPDATE_TYPES[rule.type ?? ''];
  if (!updateType || !rule.version) return undefined;
  return compareVersions(installed, rule.version) === updateType.expectedComparison
    ? { kind: updateType.kind, message: rule.message }
    : undefined;
}
