import { type QueryClient, useQueryClient } from '@tanstack/react-query';
import IcOutlineInventory2 from '~icons/ic/outline-inventory-2';
import IcRoundAssignment from '~icons/ic/round-assignment';
import IcRoundBlock from '~icons/ic/round-block';
import IcRoundQrCode from '~icons/ic/round-qr-code';
import IcRoundReport from '~icons/ic/round-report';
import type { SpecimenRow } from '../../../../contract/laboratory';
import { callAppRpc } from '../../../core/backend/backend';
import { refusalSentences } from '../../../core/errors/refusal';
import { promptText } from '../../../core/form/text_prompts';
import { usePage } from '../../../core/navigation/page_context';
import { pushView } from '../../../core/navigation/page_stack';
import { showErrorSnack } from '../../../core/navigation/snack';
import { pickLocalized as pickNow, usePickLocalized } from '../../../core/text/language';
import { useWording } from '../../../core/text/wording';
import { PrimaryButton } from '../../../core/ui/buttons/primary_button';
import { DialogFrame } from '../../../core/ui/dialogs/dialog_frame';
import { useSaving } from '../../../core/ui/dialogs/use_saving';
import { ErrorBanner } from '../../../core/ui/facts/error_banner';
import { ListRow } from '../../../core/ui/lists/list_row';
import { printSpecimenLabel } from './print_specimen_label';
import { kindOfSpecimen, readSpecimensAgain, specimenStatusLabel } from './specimens';
import { readTube } from './tube_patient';

const explainSpecimen = refusalSentences({
  ALREADY_DECIDED: [
    'Un collègue a changé ce prélèvement entre-temps : fermez cette fenêtre et voyez où il en est.',
    'A colleague has changed this specimen in the meantime: close this window and see where it stands.',
  ],
});

type Next = 'request' | 'recollect' | 'reject' | 'label';

interface Handled {
  specimen: SpecimenRow;
  organisationId: string;
  /** She comes from there. */
  isRequestOpen?: boolean;
}

/** What can be done with a specimen, as far as its status allows it; true when its request is to be opened. */
export async function openSpecimenActions(holders: QueryClient, handled: Handled): Promise<boolean> {
  const { specimen, organisationId } = handled;
  const next = await pushView<Next | true>(<SpecimenActionSheet {...handled} />, 'sheet');
  if (next === 'label') await printSpecimenLabel(specimen).catch(showErrorSnack);
  if (next !== 'recollect' && next !== 'reject') return next === 'request';
  await promptText({
    keptAs: `${next} ${specimen.id}`,
    title: pickNow('Non-conformité', 'Non-conformity'),
    about: (
      <>
        <TubePatient specimen={specimen} />
        <p>{[kindOfSpecimen(specimen), titleOf(next)].join(' • ')}</p>
      </>
    ),
    label: pickNow(
      'Motif : hémolysé, coagulé, volume insuffisant, mal identifié…',
      'Reason: haemolysed, clotted, insufficient volume, mislabelled…',
    ),
    required: true,
    explain: explainSpecimen,
    send: (reason) =>
      callAppRpc('reject_specimen', {
        p_specimen: specimen.id,
        p_org: organisationId,
        p_reason: reason,
        p_recollect: next === 'recollect',
      }).finally(() => void readSpecimensAgain(holders, organisationId)),
  });
  return false;
}

/** Whose blood it is, before anybody does something with it. */
function TubePatient({ specimen }: { specimen: SpecimenRow }) {
  const pickLocalized = usePickLocalized();
  const { patient } = readTube(specimen);
  const unnamed = pickLocalized(
    'Nom inconnu ici : ouvrez la demande pour le lire.',
    'Name unknown here: open the request to read it.',
  );
  return (
    <p>
      <strong>{patient ?? unnamed}</strong>
    </p>
  );
}

const titleOf = (next: 'recollect' | 'reject'): string =>
  next === 'recollect'
    ? pickNow('Non conforme : à refaire', 'Non-conforming: recollect')
    : pickNow('Rejeter', 'Reject');

function SpecimenActionSheet({ specimen, organisationId, isRequestOpen }: Handled) {
  const { id, code, status, tests } = specimen;
  const page = usePage();
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const holders = useQueryClient();
  const { busy, failure, run } = useSaving();
  const isOpen = status === 'COLLECTED' || status === 'RECEIVED';
  const receive = () =>
    run(() =>
      callAppRpc('receive_specimen', { p_specimen: id, p_org: organisationId }).finally(
        () => void readSpecimensAgain(holders, organisationId),
      ),
    );
  const leadTo = (next: Next) => page.close(next);
  return (
    <DialogFrame
      title={code}
      bottom={failure !== null && <ErrorBanner message={text(explainSpecimen(failure))} />}
    >
      <TubePatient specimen={specimen} />
      <p>
        {[readTube(specimen).kind, specimenStatusLabel(pickLocalized, status)].filter(Boolean).join(' • ')}
      </p>
      <p>{tests?.join(', ')}</p>
      {status === 'COLLECTED' && (
        <PrimaryButton
          label={pickLocalized('Réception au laboratoire', 'Receive at the lab')}
          icon={<IcOutlineInventory2 />}
          busy={busy}
          onPress={receive}
        />
      )}
      {isOpen && (
        <>
          <ListRow
            leading={<IcRoundReport />}
            tone="red"
            title={pickLocalized('Non conforme : à refaire', 'Non-conforming: recollect')}
            disabled={busy}
            onPress={() => leadTo('recollect')}
          />
          <ListRow
            leading={<IcRoundBlock />}
            title={pickLocalized('Rejeter', 'Reject')}
            disabled={busy}
            onPress={() => leadTo('reject')}
          />
        </>
      )}
      <ListRow
        leading={<IcRoundQrCode />}
        title={pickLocalized("Imprimer l'étiquette", 'Print label')}
        disabled={busy}
        onPress={() => leadTo('label')}
      />
      {!isRequestOpen && (
        <ListRow
          leading={<IcRoundAssignment />}
          title={pickLocalized('Ouvrir la demande', 'Open the request')}
          disabled={busy}
          onPress={() => leadTo('request')}
        />
      )}
    </DialogFrame>
  );
}
