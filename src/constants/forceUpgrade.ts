/** The types of version rules that the server sends. Keep the misspelled names, because other code may use them. */
export const FORCE_UPGRADE_TYPES = {
  SPECIFIC_VERSIOM: 'force_upgrade_specific_version',
  MINIMUN_VERSION: 'force_upgrade_minimum_version',
  UPGRADE: 'upgrade_option',
} as const;
