import type { HomeWidgetProps } from './HomeWidget';

export function SignUpWidget(_props: HomeWidgetProps) {
  return null;
}
