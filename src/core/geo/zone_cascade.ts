import { createStore } from 'zustand/vanilla';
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

/**
 * An address chosen step by step. Watch it with `useStore(cascade.steps)`.
 * The step of the neighbourhoods is left out where nobody asks for them.
 */
export function createZoneCascade(depth: 3 | 4) {
  const steps = createStore<readonly ZoneStep[]>(() => Array<ZoneStep>(depth).fill(emptyStep));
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
    if (index >= depth || parent === null) return;
    change(index, { isLoading: true, hasFailed: false });
    const children = await GeoZoneRepository.childrenOf(parent).catch(() => null);
    if (parentOf(index) !== parent) return;
    const levels = levelsOfSteps[index] ?? [];
    const options = children?.filter(({ level }) => levels.includes(level)) ?? [];
    change(index, { options, isLoading: false, hasFailed: children === null });
    const { chosen } = stepAt(index);
    if (children && chosen !== null && !options.some(({ code }) => code === chosen)) put(index, null);
  }

  return {
    steps,

    /**
     * Shows an address: the codes from the province down, as far as they are known. Ends when all options are
     * there; a code that isn't among them counts as no choice.
     */
    async show(codes: readonly (string | null | undefined)[]): Promise<void> {
      const { options } = stepAt(0);
      const chain = Array.from({ length: depth }, (_, index) => codes[index] ?? null);
      steps.setState(
        chain.map((chosen, index) => ({ ...emptyStep, chosen, options: index === 0 ? options : [] })),
        true,
      );
      await Promise.all(chain.map((_, index) => offer(index)));
    },

    choose(index: number, code: string | null): Promise<void> {
      put(index, code);
      return offer(index + 1);
    },

    retry: offer,

    /** The code of the smallest chosen zone above the neighbourhoods. */
    mostPrecise: (): string | null =>
      steps
        .getState()
        .slice(0, 3)
        .findLast(({ chosen }) => chosen !== null)?.chosen ?? null,
  };
}
