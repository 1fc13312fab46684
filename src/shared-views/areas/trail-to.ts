import type { AreaScope } from '@/session/permissions';

import type { Area } from './records';

/** A place on the way from all countries down to a PIN code. */
export type Scope = Area & { allCountries?: boolean };

/** One step of a trail. Without `to` it can't be pressed. */
export type TrailStep<To> = { label: string; to?: To };

/** What stands above India: nothing, a name, or a link for users with rights to all states. */
type Above = 'nothing' | 'name' | 'place';

const everywhere = { hasAllStates: true, hasMultipleStates: true };

/**
 * The steps down to a place. A user whose rights name only one state can't leave it. With `renews`,
 * the country or state on screen can be pressed too, to load its counts again.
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
