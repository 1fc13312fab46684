import { StyleSheet, View } from 'react-native';

import { joinNames } from '@/common/text';
import { Section, type CardRow } from '@/shared-views/cards/record-card';

import { useUpdatedBy } from './queries';
import { isRejected, type KXNFRecord } from './records';

/** All that is known of a filing. */
export function KXNFdetails({ item }: { item: KXNFRecord }) {
  const updatedBy = useUpdatedBy(item);
  return (
    <View style={styles.record}>
      {sectionsOf(item, updatedBy).map(([title, rows]) => (
        <Section key={title} title={title} rows={rows} empty="--" />
      ))}
    </View>
  );
}

function sectionsOf(item: KXNFRecord, updatedBy?: string | null): [string, CardRow[]][] {
  const { gender, maritialStatus, phlMemName, phlMemSurname, year, month, day } = item;
  return [
    [
      "Dikshyarthi's  details :",
      [
        { label: 'Serial No', value: item.memKey, copy: true },
        { label: 'Updated by', value: updatedBy, when: Boolean(updatedBy) },
        {
          label: 'Rejected Reason',
          value: item.remark,
          critical: true,
          when: Boolean(item.remark) && isRejected(item),
        },
      ],
    ],
    [
      'Personal Information:',
      [
        { label: "Dikshyarthi's name", value: item.dikshyarthiName, title: true },
        { label: 'Guardian name', value: item.guardianName },
        { label: 'Ritwik name', value: item.ritwickName },
        { label: 'Contact number', value: item.contactNumber },
        { label: 'Gender', value: gender === 'M' ? 'Male' : 'Female' },
        {
          label: 'Maritial status',
          value: maritialStatus && (maritialStatus === 'M' ? 'Married' : 'Unmarried'),
          when: gender === 'F',
        },
        { label: 'Husband name', value: item.husbandName, when: maritialStatus === 'M' },
        { label: 'Family code', value: item.familyCode, empty: '' },
        {
          label: 'Philanthropy name',
          value: joinNames(phlMemName, phlMemSurname),
          empty: '',
        },
      ],
    ],
    [
      'Dikshya time address :',
      [
        { label: 'Pincode', value: item.pincode },
        { label: 'State', value: item.state },
        { label: 'District', value: item.district },
        { label: 'Address', value: item.address },
        { label: 'Landmark', value: item.landmark },
      ],
    ],
    [
      'Permanent address details:',
      [
        { label: 'Permanent Pincode', value: item.permPincode },
        { label: 'Permanent State', value: item.permState },
        { label: 'Permanent District', value: item.permDistrict },
        { label: 'Permanent postoffice', value: item.permPO },
        { label: 'Permanent Address', value: item.permAddress },
        { label: 'Landmark', value: item.permLandmark },
      ],
    ],
    [
      'Present address details:',
      [
        { label: 'Present pincode', value: item.currentPinCode },
        { label: 'Present state', value: item.currentState },
        { label: 'Present district', value: item.currentDistrict },
        { label: 'Present postoffice', value: item.currentPO },
        { label: 'Present address', value: item.currentAddress },
        { label: 'Landmark', value: item.currentLandmark },
      ],
    ],
    ['date of birth :', [{ value: item.dob }]],
    [
      'Approx initiation of dikshya :',
      [{ value: [year, month, day].map((part) => part || '00').join('-') }],
    ],
    ['Summary :', [{ value: item.comment, empty: '' }]],
  ];
}

const styles = StyleSheet.create({ record: { gap: 16 } });
