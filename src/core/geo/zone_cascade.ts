import { createStore } from 'zustand/vanilla';
import type { PickLocalized } from '../text/language';
import { countryCode, type GeoZone, GeoZoneRepository } from './geo_zone_repository';

/** The levels among which each step of an address chooses, from the province to the neighbourhood. */
const levelsOfSteps = [['PROVINCE'], ['CITY', 'TERRITORY'], ['COMMUNE', 'SECTOR', 'CHEFFERIE'], ['QUARTIER']];

export interface ZoneStep {
  chosen: string | null;
  /** From A to Z; empty below a step where nothing is chosen. */
  options: readonly GeoZone[];
  isLoading: boolean;
  /** The options couldn't be read; `retry` reads them again. */
  hasFailed: boolean;
}

const emptyStep: ZoneStep = { chosen: null, options: [], isLoading: false, hasFailed: false };

export type ZoneCascade = ReturnType<typeof createZoneCascade>;

/** The zone that a step shows as chosen; null while its options are on their way. */
export const chosenZone = (step: ZoneStep | undefined): GeoZone | null =>
  step?.options.find(({ code }) => code === step.chosen) ?? null;

/** What a step is called; a territory has sectors where a city has communes. */
export function zoneStepLabel(
  pickLocalized: PickLocalized,
  steps: readonly ZoneStep[],
  index: number,
): string {
  const isInTerritory = chosenZone(steps[1])?.level === 'TERRITORY';
  const labels = [
    'Province',
    pickLocalized('Ville ou territoire', 'City or territory'),
    isInTerritory ? pickLocalized('Secteur / chefferie', 'Sector / chiefdom') : 'Commune',
    pickLocalized('Quartier', 'Neighbourhood'),
  ];
  return labels[index] ?? '';
}

/**
 * An address chosen step by step. Watch it with `useStore(cascade.steps)`.
 * A depth of 3 leaves the neighbourhoods out.
 */
export function createZoneCascade(depth: 3 | 4) {
  const steps = createStore<readonly ZoneStep[]>(() => Array<ZoneStep>(depth).fill(emptyStep));
  /** Grows with every choice, so that what was asked before it can be told from what was asked after. */
  let turn = 0;
  /** A zone that couldn't be shown because those above it couldn't be read. */
  let unread: string | null = null;

  const stepAt = (index: number): ZoneStep => steps.getState()[index] ?? emptyStep;
  const parentOf = (index: number): string | null => (index === 0 ? countryCode : stepAt(index - 1).chosen);

  const change = (index: number, changes: Partial<ZoneStep>) =>
    steps.setState((all) => all.map((step, at) => (at === index ? { ...step, ...changes } : step)), true);

  /** Chooses in a step; everything below it is gone at once. */
  const put = (index: number, chosen: string | null) =>
    steps.setState(
      (all) => all.map((step, at) => (at < index ? step : at === index ? { ...step, chosen } : emptyStep)),
      true,
    );

  /** Reads among what a step chooses. What arrives after another choice above it is dropped. */
  async function offer(index: number): Promise<void> {
    const parent = parentOf(index);
    if (index >= depth || parent == null) return;
    change(index, { isLoading: true, hasFailed: false });
    const children = await GeoZoneRepository.childrenOf(parent).catch(() => null);
    if (parentOf(index) !== parent) return;
    const levels = levelsOfSteps[index] ?? [];
    const options = children?.filter(({ level }) => levels.includes(level)) ?? [];
    change(index, { options, isLoading: false, hasFailed: children == null });
    const { chosen } = stepAt(index);
    if (children && chosen != null && !options.some(({ code }) => code === chosen)) put(index, null);
  }

  /**
   * Shows an address: the codes from the province down, as far as they are known. Ends when all options are
   * there; a code that isn't among them counts as no choice.
   */
  async function show(codes: readonly (string | null | undefined)[]): Promise<void> {
    turn += 1;
    unread = null;
    const { options } = stepAt(0);
    const chain = Array.from({ length: depth }, (_, index) => codes[index] ?? null);
    steps.setState(
      chain.map((chosen, index) => ({ ...emptyStep, chosen, options: index === 0 ? options : [] })),
      true,
    );
    await Promise.all(chain.map((_, index) => offer(index)));
  }

  /** Shows the address of which only the smallest zone is known. */
  async function showZone(code: string): Promise<void> {
    turn += 1;
    const asked = turn;
    change(0, { isLoading: true, hasFailed: false });
    const chain = await GeoZoneRepository.ancestorCodes(code).catch(() => null);
    if (turn !== asked) return;
    if (chain) return show(chain);
    unread = code;
    change(0, { isLoading: false, hasFailed: true });
  }

  return {
    steps,
    show,
    showZone,

    choose(index: number, code: string | null): Promise<void> {
      turn += 1;
      unread = null;
      put(index, code);
      return offer(index + 1);
    },

    /** Reads again what a step couldn't offer. */
    retry: (index: number): Promise<void> =>
      index === 0 && unread != null ? showZone(unread) : offer(index),

    /** The code of the smallest chosen zone above the neighbourhoods. */
    mostPrecise: (): string | null =>
      steps
        .getState()
        .slice(0, 3)
        .findLast(({ chosen }) => chosen != null)?.chosen ?? null,
  };
}
