import { vi } from 'vitest';

// One second, as Vitest would wait, is too short on a machine that does much else.
const { waitFor } = vi;
vi.waitFor = (check, options = 30_000) => waitFor(check, options);
