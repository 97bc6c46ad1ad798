import type { NavigationProp, ParamListBase } from '@react-navigation/native';
import { appNavigation } from '@/utils/appNavigation';
import { linkArrived } from '@/utils/linkArrival';
import { openInAppBrowser } from '@/components/ui/openInAppBrowser';
import type { LinkStep } from './linkSteps';

type RootNavigation = NavigationProp<ParamListBase>;

export function followSteps(steps: LinkStep[], navigation: RootNavigation) {
  if (steps.length > 0) linkArrived();
  for (const step of steps) {
    switch (step.type) {
      case 'navigate':
        appNavigation(navigation).openOver(step.name, step.params);
        break;
      case 'openInBrowser':
        void openInAppBrowser(step.address);
        break;
    }
  }
}
