import IcOutlineBadge from '~icons/ic/outline-badge';
import IcOutlineFlag from '~icons/ic/outline-flag';
import IcOutlinePerson from '~icons/ic/outline-person';
import IcOutlineWc from '~icons/ic/outline-wc';
import { RegistrationPhoto } from '../../../../core/form/registration_photo';
import { nationalityCodes, nationalityLabel } from '../../../../core/reference/nationalities';
import { NameCaseFormatter, UpperCaseFormatter } from '../../../../core/text/input_formatters';
import { useLanguage, usePickLocalized } from '../../../../core/text/language';
import { DateField } from '../../../../core/ui/fields/date_field';
import { SelectField } from '../../../../core/ui/fields/select_field';
import { TextField } from '../../../../core/ui/fields/text_field';
import type { DraftForm } from '../draft_form';
import { isUnderAge, problemText } from '../registration_checks';

/** Stands in the list for every nationality that isn't offered. */
const otherNationality = 'OTHER';
const longestName = 100;

export function PersonalStep({ draft, change, errorOf }: DraftForm) {
  const pickLocalized = usePickLocalized();
  const language = useLanguage();
  const example = (name: string) => pickLocalized(`Ex. : ${name}`, `E.g. ${name}`);
  return (
    <>
      <TextField
        label={pickLocalized('Nom', 'Last name')}
        required
        icon={<IcOutlineBadge />}
        hint={example('MBUYI')}
        formatter={UpperCaseFormatter}
        autoCapitalize="characters"
        autoComplete="family-name"
        spellCheck={false}
        maxLength={longestName}
        defaultValue={draft.lastName}
        onChange={(lastName) => change({ lastName })}
        error={errorOf('lastName')}
      />
      <TextField
        label={pickLocalized('Postnom', 'Middle name (postnom)')}
        icon={<IcOutlineBadge />}
        hint={example('KALONJI')}
        formatter={UpperCaseFormatter}
        autoCapitalize="characters"
        autoComplete="additional-name"
        spellCheck={false}
        maxLength={longestName}
        defaultValue={draft.middleName}
        onChange={(middleName) => change({ middleName })}
      />
      <TextField
        label={pickLocalized('Prénom', 'First name')}
        required
        icon={<IcOutlinePerson />}
        hint={example('Grâce')}
        formatter={NameCaseFormatter}
        autoCapitalize="words"
        autoComplete="given-name"
        spellCheck={false}
        maxLength={longestName}
        defaultValue={draft.firstName}
        onChange={(firstName) => change({ firstName })}
        error={errorOf('firstName')}
      />
      <DateField
        isBirthday
        label={pickLocalized('Date de naissance', 'Date of birth')}
        required
        defaultValue={draft.dateOfBirth ?? ''}
        onChange={(day) => change({ dateOfBirth: day || null })}
        error={
          isUnderAge(draft.dateOfBirth) ? problemText(pickLocalized, 'underAge') : errorOf('dateOfBirth')
        }
      />
      <SelectField
        label={pickLocalized('Sexe à la naissance', 'Sex at birth')}
        required
        icon={<IcOutlineWc />}
        options={[
          { value: 'FEMALE', label: pickLocalized('Féminin', 'Female') },
          { value: 'MALE', label: pickLocalized('Masculin', 'Male') },
          { value: 'INTERSEX', label: pickLocalized('Intersexe', 'Intersex') },
          {
            value: 'UNDISCLOSED',
            label: pickLocalized('Je préfère ne pas répondre', 'Prefer not to say'),
          },
        ]}
        value={draft.sex}
        onChange={(sex) => change({ sex })}
        error={errorOf('sex')}
      />
      <SelectField
        label={pickLocalized('Nationalité', 'Nationality')}
        required
        icon={<IcOutlineFlag />}
        options={[
          ...nationalityCodes.map((code) => ({ value: code, label: nationalityLabel(code, language) })),
          { value: otherNationality, label: pickLocalized('Autre nationalité', 'Other nationality') },
        ]}
        value={draft.nationalityCode ?? otherNationality}
        onChange={(code) => change({ nationalityCode: code === otherNationality ? null : code })}
      />
      <RegistrationPhoto
        path={draft.photoLocalPath}
        onPick={(photoLocalPath) => change({ photoLocalPath })}
        note={pickLocalized(
          'Photo de face, visage bien visible (type passeport).',
          'Front-facing photo, face clearly visible (passport style).',
        )}
      />
    </>
  );
}
