import { callAppRpc } from '../../../core/backend/backend';
import type { FormItem } from '../../../core/form/form_item';
import { textOf } from '../../../core/form/text_answer';
import { usePickLocalized } from '../../../core/text/language';
import { DeclarationSheet } from './declaration_sheet';

const items: FormItem[] = [
  {
    kind: 'note',
    text: [
      'Seuls les professionnels déjà validés sur Tuvela peuvent être déclarés ; ils devront confirmer.',
      'Only professionals already approved on Tuvela can be declared; they will have to confirm.',
    ],
  },
  {
    kind: 'select',
    name: 'profession',
    label: 'Profession',
    options: {
      DOCTOR: ['Médecin', 'Doctor'],
      NURSE: ['Infirmier / Infirmière', 'Nurse'],
      MIDWIFE: ['Sage-femme', 'Midwife'],
      PHARMACIST: ['Pharmacien', 'Pharmacist'],
      BIOLOGIST: ['Biologiste', 'Biologist'],
      LAB_TECHNICIAN: ['Technicien de laboratoire', 'Lab technician'],
      PARAMEDIC: ['Ambulancier', 'Paramedic'],
    },
  },
  {
    kind: 'text',
    name: 'license_number',
    label: ["Numéro d'inscription à l'ordre", 'Professional registration number'],
  },
];

/** An organisation names somebody who works for it. */
export function DeclareStaffSheet({ organisationId }: { organisationId: string }) {
  const pickLocalized = usePickLocalized();
  return (
    <DeclarationSheet
      title={pickLocalized('Déclarer un membre du personnel', 'Declare a staff member')}
      items={items}
      initial={{ profession: 'DOCTOR' }}
      declare={({ profession, license_number }, position) =>
        callAppRpc('declare_staff', {
          p_org: organisationId,
          p_profession: textOf(profession),
          p_license_number: textOf(license_number).trim(),
          ...position,
        })
      }
    />
  );
}
