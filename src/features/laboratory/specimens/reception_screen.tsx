import { useQueryClient } from '@tanstack/react-query';
import { useRef, useState } from 'react';
import IcRoundErrorOutline from '~icons/ic/round-error-outline';
import IcRoundHourglassEmpty from '~icons/ic/round-hourglass-empty';
import IcRoundQrCodeScanner from '~icons/ic/round-qr-code-scanner';
import type { SpecimenRow } from '../../../../contract/laboratory';
import { callAppRpc } from '../../../core/backend/backend';
import { failureSentence } from '../../../core/errors/refusal';
import { usePage } from '../../../core/navigation/page_context';
import { isPageOnTop } from '../../../core/navigation/page_stack';
import { countedInEnglish, countedInFrench } from '../../../core/text/counted';
import { usePickLocalized } from '../../../core/text/language';
import { useWording, type Wording } from '../../../core/text/wording';
import { IconButton } from '../../../core/ui/buttons/icon_button';
import { TextButton } from '../../../core/ui/buttons/text_button';
import { ScannedCodeField } from '../../../core/ui/fields/scanned_code_field';
import { CardColumns } from '../../../core/ui/lists/card_columns';
import { ItemCard } from '../../../core/ui/lists/item_card';
import { openQrScanner } from '../../../core/ui/pages/open_qr_scanner';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import { openSpecimenActions } from './specimen_action_sheet';
import { SpecimenCard } from './specimen_card';
import { readSpecimensAgain } from './specimens';

/** One code that was read; what has become of it stands there until she leaves. */
interface Scan {
  code: string;
  specimen?: SpecimenRow;
  /** Why the tube isn't received. */
  problem?: Wording;
}

const unknownTube: Wording = [
  'Non reçu : aucun prélèvement avec ce code dans votre laboratoire.',
  'Not received: no specimen with this code in your lab.',
];

/** Receives one tube after another: each scan is enough. What isn't awaited opens its sheet. */
export function ReceptionScreen({ organisationId }: { organisationId: string }) {
  const page = usePage();
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const holders = useQueryClient();
  const [code, setCode] = useState('');
  const [settled, setSettled] = useState<{ token: string } | null>(null);
  const [scans, setScans] = useState<readonly Scan[]>([]);
  const newest = useRef('');

  const find = (token: string) => callAppRpc('find_specimen', { p_code: token, p_org: organisationId });
  const show = (scan: Scan) => setScans((all) => all.map((each) => (each.code === scan.code ? scan : each)));

  async function handle(token: string, specimen: SpecimenRow) {
    if (await openSpecimenActions(holders, { specimen, organisationId })) {
      page.close(specimen.code);
      return;
    }
    // It may have been rejected there.
    const now = await find(token).catch(() => null);
    if (now) show({ code: token, specimen: now });
  }

  async function receive(typed: string) {
    const token = typed.trim();
    if (!token) return;
    newest.current = token;
    setSettled({ token });
    setScans((all) => [{ code: token }, ...all.filter((each) => each.code !== token)]);
    try {
      const specimen = await find(token);
      if (specimen?.status === 'COLLECTED') {
        await callAppRpc('receive_specimen', { p_specimen: specimen.id, p_org: organisationId });
        show({ code: token, specimen: { ...specimen, status: 'RECEIVED' } });
        void readSpecimensAgain(holders, organisationId);
        return;
      }
      show(specimen ? { code: token, specimen } : { code: token, problem: unknownTube });
      // Whoever has gone on to the next tube finds this one in the list.
      if (specimen && newest.current === token && isPageOnTop(page)) await handle(token, specimen);
    } catch (failure) {
      show({ code: token, problem: failureSentence(failure) });
    }
  }

  async function photograph() {
    const read = await openQrScanner(pickLocalized('Scanner le tube', 'Scan the tube'));
    if (read !== undefined) await receive(read);
  }

  const received = scans.filter(({ specimen }) => specimen?.status === 'RECEIVED').length;
  return (
    <SimplePage title={pickLocalized('Réception', 'Reception')} wide>
      <ScannedCodeField
        label={pickLocalized('Code du prélèvement (TV…)', 'Specimen code (TV…)')}
        note={pickLocalized(
          "Scannez les tubes l'un après l'autre : chacun est reçu aussitôt.",
          'Scan one tube after another: each is received at once.',
        )}
        startsFocused
        value={code}
        onChange={setCode}
        onEnter={(typed) => void receive(typed)}
        settled={settled}
        trailing={
          <IconButton
            label={pickLocalized('Scanner le code QR', 'Scan QR code')}
            icon={<IcRoundQrCodeScanner />}
            onPress={() => void photograph()}
          />
        }
      />
      <p aria-live="polite">
        {pickLocalized(
          countedInFrench(received, 'tube reçu', 'tubes reçus'),
          `${countedInEnglish(received, 'tube')} received`,
        )}
      </p>
      <CardColumns inRows>
        {scans.map(({ code: read, specimen, problem }) =>
          specimen ? (
            <SpecimenCard key={read} specimen={specimen} onPress={() => handle(read, specimen)} />
          ) : (
            <ItemCard
              key={read}
              leading={problem ? <IcRoundErrorOutline /> : <IcRoundHourglassEmpty />}
              tone={problem ? 'red' : 'grey'}
              title={read}
              subtitle={problem ? text(problem) : pickLocalized('Réception en cours…', 'Being received…')}
            >
              {problem && (
                <TextButton
                  label={pickLocalized('Réessayer', 'Try again')}
                  onPress={() => void receive(read)}
                />
              )}
            </ItemCard>
          ),
        )}
      </CardColumns>
    </SimplePage>
  );
}
