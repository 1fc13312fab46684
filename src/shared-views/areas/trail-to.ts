import type { AreaScope } from '@/session/permissions';

import type { Area } from './records';

/** A place on the way from all countries down to a PIN code. */
export type Scope = Area & { allCountries?: boolean };

/** One step of a trail; without `to` it can't be gone to. */
export type TrailStep<To> = { label: string; to?: To };

/** What stands above India: nothing, a name, or a place to which users of all states can go. */
type Above = 'nothing' | 'name' | 'place';

const everywhere = { hasAllStates: true, hasMultipleStates: true };

/**
 * The way down to a place. A user whose grant names one state only can't leave it. Where it `renews`, the
 * country or state whose counts are on screen can be pressed too, to load them again.
 */
export function trailTo(
  at: Scope,
  grant: Pick<AreaScope, keyof typeof everywhere> = everywhere,
  above: Above = 'name',
  renews = false,
) {
  const { hasAllStates, hasMultipleStates } = grant;
  const steps: TrailStep<Scope>[] = [];
  if (above !== 'nothing') {
    const open = above === 'place' && hasAllStates;
    steps.push({ label: 'All countries', to: open ? { allCountries: true } : undefined });
  }
  if (!at.allCountries) {
    steps.push({ label: 'INDIA', to: hasAllStates || hasMultipleStates ? {} : undefined });
    const { state, district, pin } = at;
    if (state) steps.push({ label: state, to: { state } });
    if (state && district) steps.push({ label: district, to: { state, district } });
    if (pin) steps.push({ label: pin });
  }
  const opens = renews && !at.district;
  return steps.map((step, index) =>
    opens || index < steps.length - 1 ? step : { label: step.label },
  );
}
