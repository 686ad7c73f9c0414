import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import IcOutlineScience from '~icons/ic/outline-science';
import IcRoundChecklist from '~icons/ic/round-checklist';
import { toAppError } from '../../../core/errors/app_error';
import { type KeptAnswers, WithKeptAnswers } from '../../../core/form/kept_answers';
import { CodeOpener, useOpening } from '../../../core/form/opened_by_code';
import { lazyPage } from '../../../core/navigation/lazy_page';
import { pushView } from '../../../core/navigation/page_stack';
import { useLanguage, usePickLocalized } from '../../../core/text/language';
import { vocabulary } from '../../../core/text/vocabulary';
import { IconButton } from '../../../core/ui/buttons/icon_button';
import { ErrorBanner } from '../../../core/ui/facts/error_banner';
import { CardColumns } from '../../../core/ui/lists/card_columns';
import { AppTopBar } from '../../../core/ui/pages/app_top_bar';
import { PageBody } from '../../../core/ui/pages/page_body';
import { StoppedOrganisation } from '../../../core/ui/pages/stopped_organisation';
import { readTube } from '../specimens/tube_patient';
import { type OpenedOrder, openedOrderProvider } from './opened_order';
import { OpenedRequest } from './opened_request';
import { TubesToReceive } from './tubes_to_receive';
import { ValuesToValidate } from './values_to_validate';

const specimens = lazyPage(
  async () => (await import('../specimens/specimen_board_screen')).SpecimenBoardScreen,
);
const qualityControl = lazyPage(
  async () => (await import('../quality_control/quality_control_screen')).QualityControlScreen,
);

const reasons = vocabulary(
  {
    NOT_FOUND: ["Aucune demande n'a ce code.", 'No request has this code.'],
    EXPIRED: ['La demande est trop ancienne.', 'The request is too old.'],
    CANCELLED: ["Le médecin l'a annulée.", 'The doctor has cancelled it.'],
    OTHER_LABORATORY: ["Un autre laboratoire s'en occupe.", 'Another laboratory is working on it.'],
    IMAGING_ONLY: ["Elle est pour un centre d'imagerie.", 'It is for an imaging centre.'],
    BIOLOGY_ONLY: ['Elle est pour un laboratoire.', 'It is for a laboratory.'],
  },
  ['Demandez au médecin.', 'Ask the doctor.'],
);

/** Why nothing opens, and what that means. */
function Unavailable({ opened: { order, tube } }: { opened: OpenedOrder }) {
  const pickLocalized = usePickLocalized();
  if (tube) {
    const patient = readTube(tube).patient;
    const whose = patient ? ` (${patient})` : '';
    return (
      <ErrorBanner
        message={pickLocalized(
          `Ce code est celui d'un tube${whose}\u00a0: scannez la demande du patient, sur papier.`,
          `This code is that of a tube${whose}: scan the patient's request, on paper.`,
        )}
      />
    );
  }
  return (
    <>
      <ErrorBanner
        message={pickLocalized(
          `Demande indisponible (${order.status}).`,
          `Request unavailable (${order.status}).`,
        )}
      />
      <p>{reasons.label(pickLocalized, order.status)}</p>
    </>
  );
}

/** Where a laboratory opens the request that a patient shows, and enters what it has found. */
export const LabWorkspaceScreen = ({ organisationId }: { organisationId: string }) => (
  <WithKeptAnswers of={`laboratory ${organisationId}`}>
    {(answers) => <LabWorkspace organisationId={organisationId} {...answers} />}
  </WithKeptAnswers>
);

/** With the code with which a request was open when the page was lost. */
interface LabWorkspaceProps extends KeptAnswers {
  organisationId: string;
}

function LabWorkspace({ organisationId, kept, keptAs }: LabWorkspaceProps) {
  const pickLocalized = usePickLocalized();
  const language = useLanguage();
  const codes = useOpening(kept, keptAs);
  const { opening } = codes;
  const { data, error, isFetching } = useQuery({
    ...openedOrderProvider(organisationId, opening),
    enabled: opening.number > 0,
  });
  // What was opened last stays until another answer has come.
  const [opened, setOpened] = useState<OpenedOrder | undefined>();
  if (data && data !== opened) setOpened(data);

  const openAgain = (shown: string) => {
    const isNextComing = isFetching && opening.token !== shown;
    if (!isNextComing) codes.openAgain(shown);
  };

  const openCode = (code: string) => {
    codes.setTyped(code);
    codes.open(code);
  };

  const openSpecimens = async () => {
    const tube = await pushView<string>(specimens({ organisationId }));
    if (tube) openCode(tube);
  };

  const isAvailable = opened?.order.available === true;
  // The page begins with it, until somebody has brought a request.
  const waiting = (
    <CardColumns>
      <ValuesToValidate
        openCode={isAvailable ? opened.token : null}
        disabled={isFetching}
        onOpen={openCode}
      />
      {!isAvailable && <TubesToReceive organisationId={organisationId} onPress={openSpecimens} />}
    </CardColumns>
  );
  return (
    <>
      <AppTopBar
        title={pickLocalized('Laboratoire', 'Laboratory')}
        icons={
          <>
            <IconButton
              label={pickLocalized('Prélèvements', 'Specimens')}
              icon={<IcOutlineScience />}
              onPress={openSpecimens}
            />
            <IconButton
              label={pickLocalized('Contrôle qualité', 'Quality control')}
              icon={<IcRoundChecklist />}
              onPress={() => void pushView(qualityControl({ organisationId }))}
            />
          </>
        }
      />
      <PageBody wide>
        {!isAvailable && waiting}
        <StoppedOrganisation organisationId={organisationId} />
        <CodeOpener
          codes={codes}
          label={pickLocalized("Code de la demande d'examens", 'Test request code')}
          scanTitle={pickLocalized("Scanner la demande d'examens", 'Scan test request')}
          busy={isFetching}
        />
        {!isFetching && error && <ErrorBanner message={toAppError(error).messageIn(language)} />}
        {!isFetching && !error && opened && !isAvailable && <Unavailable opened={opened} />}
        {isAvailable && waiting}
        {opened && isAvailable && (
          <OpenedRequest
            opened={opened}
            organisationId={organisationId}
            disabled={isFetching}
            openAgain={() => openAgain(opened.token)}
          />
        )}
      </PageBody>
    </>
  );
}
