/*
 * Checks that the certificate form offers the types already on file as suggestions, each one once.
 */
import { screen } from '@testing-library/react'
import { afterEach, expect, test, vi } from 'vitest'
import { showTo } from '@/testing/showTo'
import { CertificateForm } from './CertificateForm'

afterEach(() => vi.unstubAllGlobals())

test('a certificate can be renewed in the words of the one that ends, without which that still counts', async () => {
  // The first type appears twice, so the two expected options show both the removal of duplicates
  // and the order of first appearance.
  const certificates = ['اختبار الحمل', 'Insurance', 'اختبار الحمل'].map((certificateType) => ({
    certificateType,
  }))
  const props = { file: { asset: { id: 'crane' }, certificates }, action: {} }
  await showTo({}, <CertificateForm {...(props as Parameters<typeof CertificateForm>[0])} />, {})
  const { list } = screen.getByLabelText<HTMLInputElement>(/^Certificate type/)
  expect([...list!.options].map(({ value }) => value)).toEqual(['اختبار الحمل', 'Insurance'])
})
