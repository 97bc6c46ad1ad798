import { useState } from 'react';
import { constUrls } from '@/api/constUrls';
import { bodyInShape, plainRequest } from '@/api/plainRequest';
import { listOf, record } from '@/constants/shapes';
import { loadUpdate } from '@/platform/appUpdate';
import { config } from '@/platform/config';
import { deviceInfo } from '@/platform/deviceInfo';
import { platformName } from '@/platform/platformName';
import { useLoad } from '@/platform/useLoad';
import { useReturns } from '@/platform/useReturns';
import { demandOf, versionRule, type UpgradeDemand, type VersionRule } from './versionRules';

type UpgradePrompt = { messageForUpdate?: string; cancelable: boolean };

async function fetchVersionRules(): Promise<VersionRule[]> {
  const answer = await plainRequest.get(constUrls.getVersion, {
    params: { platform: platformName() },
    headers: {
      'Content-Type': 'application/json',
      Authorization: `Bearer ${config.MOBILE_SECRET_KEY}`,
      unique_id: deviceInfo.uniqueId(),
    },
  });
  return bodyInShape(record({ result: listOf(versionRule) }), answer).result ?? [];
}

const promptAfter = (prompt: UpgradePrompt | undefined, demand: UpgradeDemand): UpgradePrompt => ({
  messageForUpdate: demand.message,
  cancelable: demand.kind === 'optional' || !!prompt?.cancelable,
});

/** Checks for required and optional upgrades at startup, and whenever the user returns to the app. */
export function useVersionCheck() {
  const [prompt, setPrompt] = useState<UpgradePrompt>();

  useLoad(async () => {
    for (const rule of await fetchVersionRules()) {
      const demand = demandOf(rule, deviceInfo.appVersion());
      if (!demand) continue;
      // Google Play has its own dialog for optional updates.
      if (demand.kind === 'optional' && platformName() === 'android') void loadUpdate();
      else setPrompt((current) => promptAfter(current, demand));
    }
    return true;
  }, useReturns());

  return { prompt, closePrompt: () => setPrompt(undefined) };
}
