import { expect, test } from 'vitest'
import { connectAs } from './connectAs'
import { killAtRequest } from './killTab'
import { expectUsable, PHONE, signIn, TEXTS, visit } from './visitor'

const { assetPages, assets, hseRegisters } = TEXTS.ar
const PNG = Buffer.from(
  'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==',
  'base64',
)
const photo = (name: string) => ({ name, mimeType: 'image/png', buffer: PNG })

test.each([
  ['recorded', '**/rpc/record_norva_site_safety_asset_inspection'],
  ['given a photo', '**/rpc/record_norva_site_safety_defect_photo'],
  ['signed', '**/rpc/record_norva_site_safety_inspection_signature'],
])(
  'an inspection made without a network arrives once and whole, though the tab is killed as it is %s',
  async (_, address) => {
    const client = await connectAs('supervisor')
    const { data: type } = await client
      .from('safety_asset_types')
      .select('id')
      .eq('code', 'EXCAVATOR')
      .single()
    const { data: asset } = await client.rpc('create_norva_site_safety_asset', {
      p_asset_type_id: type!.id,
      p_name: 'حفار',
    })
    const page = await visit('/login', { language: 'ar', viewport: PHONE })
    const context = page.context()
    await signIn(page, 'supervisor')
    await page.waitForURL('**/dashboard')
    await page.goto(`/assets/${asset.equipmentId}/inspect`)
    const items = page.getByRole('main').locator('ol > li')
    await items.first().waitFor()
    await expectUsable(page)

    await context.setOffline(true)
    const passes = page.getByRole('button', { name: assets.result.PASS, exact: true })
    for (const pass of await passes.all()) await pass.click()
    for (const place of [0, 1]) {
      await items.nth(place).getByRole('button', { name: assets.result.FAIL, exact: true }).click()
    }
    const chooser = (place: number) => items.nth(place).locator('input[type=file][multiple]')
    await chooser(0).setInputFiles([photo('a.png'), photo('فرامل.png')])
    await chooser(1).setInputFiles([photo('c.png')])
    await page.locator('[name=jobTitle]').fill('فني فحص')
    await page.locator('[name=declaration]').check()
    const pad = page.getByRole('img', { name: hseRegisters.inspection.signature })
    await pad.dragTo(pad, { sourcePosition: { x: 30, y: 30 }, targetPosition: { x: 150, y: 90 } })
    await page.getByRole('button', { name: assetPages.inspection.submitAction }).click()
    await page.getByText(assetPages.detail.inspectionQueued).waitFor()

    await killAtRequest(address, true)(context)
    const killed = page.waitForEvent('crash')
    await context.setOffline(false)
    await killed
    const reopened = await context.newPage()
    await reopened.goto(`/assets/${asset.equipmentId}`)

    const arrived = async () => {
      const { data } = await client
        .from('safety_equipment_inspections')
        .select('signature_path, safety_findings(id)')
        .eq('equipment_id', asset.equipmentId)
      const photos = await client
        .from('safety_evidence')
        .select('related_finding_id')
        .eq('entity_id', asset.equipmentId)
      return {
        signed: data!.map(({ signature_path: path }) => Boolean(path)),
        findings: data!.flatMap(({ safety_findings: findings }) => findings).length,
        photos: photos.data!.length,
        withPhotos: new Set(photos.data!.map(({ related_finding_id: finding }) => finding)).size,
      }
    }
    await expect
      .poll(arrived, { timeout: 30_000 })
      .toEqual({ signed: [true], findings: 2, photos: 3, withPhotos: 2 })
    await reopened.getByText(assets.status.BLOCKED).first().waitFor()
  },
)
