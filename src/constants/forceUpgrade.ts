/** The version rules that the server sends. Don't correct the misspelled names, because developers may rely on them. */
export const FORCE_UPGRADE_TYPES = {
  SPECIFIC_VERSIOM: 'force_upgrade_specific_version',
  MINIMUN_VERSION: 'force_upgrade_minimum_version',
  UPGRADE: 'upgrade_option',
} as const;
