export function PlanCancelBanner() {
  return null;
}
