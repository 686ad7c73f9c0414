import { currentHolders } from '../../../core/account/holders';
import { createFormMap } from '../../../core/form/form_map';
import { keeperOf } from '../../../core/form/unsaved_answers';
import { push } from '../../../core/navigation/page_stack';
import { showMessageSnack } from '../../../core/navigation/snack';
import { pickLocalized } from '../../../core/text/language';
import { keepUnsentPhotos, sendUnsentPhotos } from '../../access/identity/unsent_photos';
import { latestMajorityClaimProvider } from '../../family/family';
import { clearRegistrationDraft, loadUnfinished } from './profile_completion';
import { readRegistration } from './registration_questions';

/**
 * Whoever is given the record of his childhood while he still registers has told things that it lacks, such as whom to
 * call. The page on which they are changed opens with them, for him to save.
 */
export async function goOnInEarlierRecord(): Promise<void> {
  const entered = await loadUnfinished();
  const claim = await currentHolders().fetchQuery({ ...latestMajorityClaimProvider, staleTime: 0 });
  // Others have only finished their registration on another phone.
  if (!entered || claim?.status !== 'ACCEPTED') return;
  const told = readRegistration(entered.form);
  const { phone, addressDetail, addressLine, contactName, contactRelation, contactPhone, contactAddress } =
    told;
  const answers = {
    phone,
    nationality: told.nationalityCode,
    zone: told.communeCode ?? told.cityCode ?? told.provinceCode,
    ...{ addressDetail, addressLine, contactName, contactRelation, contactPhone, contactAddress },
  };
  const given = Object.entries(answers).filter(([, answer]) => answer);
  keeperOf(createFormMap({}, Object.fromEntries(given)), 'personal_information')();
  await keepUnsentPhotos(told);
  await clearRegistrationDraft();
  void sendUnsentPhotos();
  void push('/personal-info');
  showMessageSnack(
    pickLocalized(
      'Votre ancien dossier est à vous. Vérifiez ce que vous aviez écrit, puis enregistrez.',
      'Your earlier record is yours. Check what you had written, then save it.',
    ),
  );
}
