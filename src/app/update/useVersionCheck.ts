import { useState } from 'react';
import { constUrls } from '@/api/constUrls';
import { parseBody, httpRequest } from '@/api/httpRequest';
import { listOf, record } from '@/constants/shapes';
import { offerUpdate } from '@/platform/appUpdate';
import { config } from '@/platform/config';
import { deviceInfo } from '@/platform/deviceInfo';
import { platformName } from '@/platform/platformName';
import { useLoad } from '@/platform/useLoad';
import { useAppReturnCount } from '@/platform/useAppReturnCount';
import { getRequestedUpdate, versionRule, type RequestedUpdate, type VersionRule } from './versionRules';

type UpdatePrompt = { messageForUpdate?: string; cancelable: boolean };

async function fetchVersionRules(): Promise<VersionRule[]> {
  const response = await httpRequest.get(constUrls.getVersion, {
    params: { platform: platformName() },
    headers: {
      'Content-Type': 'application/json',
      Authorization: `Bearer ${config.MOBILE_SECRET_KEY}`,
      unique_id: deviceInfo.uniqueId(),
    },
  });
  return parseBody(record({ result: listOf(versionRule) }), response).result ?? [];
}

/** If a forced update replaces an optional one in the prompt, the user can still close it. */
const createPrompt = (previousPrompt: UpdatePrompt | undefined, update: RequestedUpdate): UpdatePrompt => ({
  messageForUpdate: update.message,
  cancelable: update.kind === 'optional' || !!previousPrompt?.cancelable,
});

/** Checks for forced and optional updates at startup, and whenever the user returns to the app. */
export function useVersionCheck() {
  const [prompt, setPrompt] = useState<UpdatePrompt>();

  useLoad(async () => {
    for (const rule of await fetchVersionRules()) {
      const update = getRequestedUpdate(rule, deviceInfo.appVersion());
      if (!update) continue;
      // Google Play has its own dialog for optional updates.
      if (update.kind === 'optional' && platformName() === 'android') void offerUpdate();
      else setPrompt((previousPrompt) => createPrompt(previousPrompt, update));
    }
    return true;
  }, useAppReturnCount());

  return { prompt, closePrompt: () => setPrompt(undefined) };
}
