import { useQuery } from '@tanstack/react-query';
import IcRoundPregnantWoman from '~icons/ic/round-pregnant-woman';
import { mayBePregnantAt } from '../../../contract/maternity/pregnancies';
import { authorisedPatientsProvider } from '../account/authorised_patients';
import { serverNow } from '../state/server_clock';
import { usePickLocalized } from '../text/language';
import { useFormat } from '../text/use_format';
import { InfoNote } from '../ui/facts/info_note';
import { pregnancyOverviewProvider } from './pregnancies';
import { pregnancyToMind } from './pregnancy_to_mind';

/** Her pregnancies, where she may have any and who looks may read them. */
export function useKnownPregnancies(patientId: string) {
  const patient = useQuery(authorisedPatientsProvider).data?.find((each) => each.patientId === patientId);
  const year = patient?.birthYear ?? null;
  return useQuery({
    ...pregnancyOverviewProvider(patientId),
    // The patient would read that somebody has tried to open what is closed to her.
    enabled: patient !== undefined && (year == null || mayBePregnantAt(serverNow().getFullYear() - year)),
  });
}

/** That a treatment may also reach a child, for whoever decides on one. */
export function KnownPregnancy({ patientId }: { patientId: string }) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const { data: pregnancies, isError } = useKnownPregnancies(patientId);
  if (isError && !pregnancies) {
    return (
      <InfoNote icon={<IcRoundPregnantWoman />} tone="orange">
        {pickLocalized(
          "Grossesse éventuelle : n'a pas pu être lue. Posez la question.",
          "Possible pregnancy: couldn't be read. Ask.",
        )}
      </InfoNote>
    );
  }
  const known = pregnancyToMind(pregnancies ?? [], serverNow());
  if (!known) return null;
  const day = 'bornAt' in known && format.date(known.bornAt);
  const weeks = 'weeks' in known && known.weeks != null && `${known.weeks} SA`;
  return (
    <InfoNote icon={<IcRoundPregnantWoman />} tone="red">
      <strong>
        {day
          ? pickLocalized(
              `A accouché le ${day} : allaite peut-être`,
              `Gave birth on ${day}: may be breastfeeding`,
            )
          : [pickLocalized('Enceinte', 'Pregnant'), weeks].filter(Boolean).join(' • ')}
      </strong>
    </InfoNote>
  );
}
